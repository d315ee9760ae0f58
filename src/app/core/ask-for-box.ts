import { effect, untracked } from '@angular/core';

import type { Identified } from './merged';
import type { OpenBox } from './open-box';
import type { PagedList } from './paged-list';

/** The box that a view shows, which may be handed another one; '' for the user's root, none for a view that needs a box. */
export type ShownBox = () => OpenBox['objid'] | undefined;

/** Asks for a list of the box, and for another one with each box: none may stand under the name of the next. */
export function askForBox<Row extends Identified>(list: PagedList<Row>, box: ShownBox): PagedList<Row> {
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
