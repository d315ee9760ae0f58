import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { merge } from 'rxjs';

import type { ContextRow } from '../../contract/boxes';
import { FirstChoice, PagedList } from '../core/paged-list';
import { BoxesService } from './boxes-service';
import { BoxesSynchronizer } from './boxes-synchronizer';

/** Returns a list of the contexts in a box. It is kept up to date until the calling component is destroyed. */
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
      // Don't reload the list if the box itself was deleted, since its contexts can't be requested any more.
      if (id !== objid()) {
        void list.refresh();
      }
    });
  boxesSynchronizer
    .on('contextAdded')
    .pipe(takeUntilDestroyed())
    .subscribe((context) => {
      if (context.parentid === objid()) {
        list.add(context);
      }
    });
  return list;
}
