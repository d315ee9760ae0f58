import { inject } from '@angular/core';

import type { Family } from '../../contract/families';
import { askForBox } from '../core/ask-for-box';
import { BoxSyncService } from '../core/box-sync-service';
import { keepChoiceInAddress } from '../core/choice-in-address';
import { ContentSynchronizer } from '../core/content-synchronizer';
import type { Identified } from '../core/merged';
import type { OpenBox } from '../core/open-box';
import { FirstChoice, ListQuery, ListReply, PagedList } from '../core/paged-list';

/**
 * Returns a list of notes, tasks or other content in the open box and the contexts below it. The URL keeps the search,
 * order and filters of the list.
 *
 * With `first.isPreview`, the list only shows the first items and doesn't use the URL. `box` can then select another
 * box.
 */
export function boxList<Row extends Identified>(
  family: Family,
  request: (objid: number, query: ListQuery) => Promise<ListReply<Row>>,
  first: FirstChoice = {},
  box: () => OpenBox['objid'] | undefined = openBox(),
): PagedList<Row> {
  const list = new PagedList<Row>((query) => request(Number(box()), query), {
    isToldOnce: true,
    subLevels: true,
    perPage: 10,
    ...first,
  });
  inject(ContentSynchronizer).keepInStep(list, family);
  if (first.isPreview) {
    askForBox(list, box);
  } else {
    keepChoiceInAddress(list, '');
  }
  return list;
}

function openBox(): () => OpenBox['objid'] {
  const { objid } = inject(BoxSyncService).value()!;
  return () => objid;
}
