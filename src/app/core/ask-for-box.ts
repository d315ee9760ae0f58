import { effect, untracked } from '@angular/core';

import type { Identified } from './merged';
import type { OpenBox } from './open-box';
import type { PagedList } from './paged-list';

/**
 * For a view that may be handed another box: asks for its list, and for another one with each box, since nothing may stand
 * under the name of the next. '' is the user's root; where there is none at all, nothing is asked.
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
