import { inject } from '@angular/core';

import type { Family } from '../../contract/families';
import { BoxSyncService } from '../core/box-sync-service';
import { ContentSynchronizer } from '../core/content-synchronizer';
import type { Identified } from '../core/merged';
import { ListChoice, ListQuery, ListReply, PagedList } from '../core/paged-list';

/**
 * For a page that stands for one box as long as it lives: what the open box and all that lies below it hold of a family,
 * as the user has left it.
 */
export function boxList<Row extends Identified>(
  family: Family,
  request: (objid: number, query: ListQuery) => Promise<ListReply<Row>>,
  first: Partial<ListChoice> = { perPage: 10 },
): PagedList<Row> {
  const objid = Number(inject(BoxSyncService).value()!.objid);
  const list = new PagedList<Row>((query) => request(objid, query), { subLevels: true, ...first });
  inject(ContentSynchronizer).keepInStep(list, family);
  void list.restart();
  return list;
}
