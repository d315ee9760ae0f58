import { effect, untracked } from '@angular/core';

import type { Identified } from './merged';
import type { OpenBox } from './open-box';
import type { PagedList } from './paged-list';

/**
 * Loads `list` anew whenever `box` returns another id. The list is emptied first, so that no rows of one box are
 * visible under the name of the next. `''` stands for the user's root; for `undefined` nothing is loaded.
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
