import { effect, untracked } from '@angular/core';

import type { Identified } from './merged';
import type { OpenBox } from './open-box';
import type { PagedList } from './paged-list';

/**
 * Loads `list` now and whenever `box` returns another id. The list is emptied first, so that rows of the previous box
 * never appear in the next one. The id is `''` at the root above all Oxels; with `undefined`, nothing is loaded.
 */
export function askForBox<Row extends Identified>(
  list: PagedList<Row>,
  box: () => OpenBox['objid'] | undefined,
): PagedList<Row> {
  effect(() => {
    const isThere = box() !== undefined;
    untracked(() => {
      list.clear();
      if (isThere) {
        void list.restart();
      }
    });
  });
  return list;
}
