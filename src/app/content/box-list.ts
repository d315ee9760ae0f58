import { inject } from '@angular/core';

import type { Family } from '../../contract/families';
import { BoxSyncService } from '../core/box-sync-service';
import { ContentSynchronizer } from '../core/content-synchronizer';
import type { Identified } from '../core/merged';
import { ListQuery, ListReply, PagedList } from '../core/paged-list';

/**
 * For the page of an app, which stands for one box as long as it lives: all of a family that the open box and what lies
 * below it hold, as the user has left it.
 */
export function boxList<Row extends Identified>(
  family: Family,
  request: (objid: number, query: ListQuery) => Promise<ListReply<Row>>,
): PagedList<Row> {
  const objid = Number(inject(BoxSyncService).value()!.objid);
  const list = new PagedList<Row>((query) => request(objid, query), { perPage: 10, subLevels: true });
  inject(ContentSynchronizer).keepInStep(list, family);
  void list.restart();
  return list;
}
