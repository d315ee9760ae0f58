import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { merge } from 'rxjs';

import type { ContextRow } from '../../../contract/boxes';
import { sameId } from '../../core/ids';
import type { PagedList } from '../../core/paged-list';
import { BoxesSynchronizer } from '../../stores/boxes-synchronizer';

/** For a view with the contexts of a box: they are as dialogs have left them, also when some have come or gone. */
export function followContexts(list: PagedList<ContextRow>, objid: () => number | ''): void {
  const boxesSynchronizer = inject(BoxesSynchronizer);
  boxesSynchronizer.keepInStep(list);
  merge(boxesSynchronizer.on('boxDeleted'), boxesSynchronizer.on('contextMoved'))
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
}
