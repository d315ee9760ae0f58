import { inject } from '@angular/core';

import type { Family } from '../../contract/families';
import { BoxSyncService } from '../core/box-sync-service';
import { keepChoiceInAddress } from '../core/choice-in-address';
import { ContentSynchronizer } from '../core/content-synchronizer';
import type { Identified } from '../core/merged';
import { FirstChoice, ListQuery, ListReply, PagedList } from '../core/paged-list';

/**
 * For a page that stands for one box as long as it lives: what the open box and all that lies below it hold of a family,
 * as the user has left it.
 */
export function boxList<Row extends Identified>(
  family: Family,
  request: (objid: number, query: ListQuery) => Promise<ListReply<Row>>,
  first: FirstChoice = {},
): PagedList<Row> {
  const objid = Number(inject(BoxSyncService).value()!.objid);
  const list = new PagedList<Row>((query) => request(objid, query), {
    subLevels: true,
    perPage: 10,
    ...first,
  });
  inject(ContentSynchronizer).keepInStep(list, family);
  if (first.isPreview) {
    void list.restart();
  } else {
    keepChoiceInAddress(list, '');
  }
  return list;
}
