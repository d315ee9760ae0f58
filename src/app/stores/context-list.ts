import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { merge } from 'rxjs';

import type { ContextRow } from '../../contract/boxes';
import { sameId } from '../core/ids';
import { FirstChoice, PagedList } from '../core/paged-list';
import { BoxesService } from './boxes-service';
import { BoxesSynchronizer } from './boxes-synchronizer';

/** For a view with the contexts of a box: they are as dialogs have left them, also when some have come or gone. */
export function contextList(objid: () => number, first: FirstChoice): PagedList<ContextRow> {
  const boxesService = inject(BoxesService);
  const boxesSynchronizer = inject(BoxesSynchronizer);
  const list = new PagedList<ContextRow>((query) => boxesService.getBoxes(objid(), query), {
    isToldOnce: true,
    ...first,
  });
  boxesSynchronizer.keepInStep(list);
  merge(boxesSynchronizer.on('boxDeleted'), boxesSynchronizer.on('contextPlaced'))
    .pipe(takeUntilDestroyed())
    .subscribe(({ id }) => {
      // Of a box that has gone itself, nothing can be asked.
      if (!sameId(id, objid())) {
        void list.refresh();
      }
    });
  boxesSynchronizer
    .on('contextAdded')
    .pipe(takeUntilDestroyed())
    .subscribe(({ parentid }) => {
      // The new one stands first, unless the user has chosen what to see.
      const { search, order } = list.choice();
      if (!search && sameId(parentid, objid())) {
        void list.restart({ order: order === 'datefirst' ? 'datelast' : order });
      }
    });
  return list;
}
