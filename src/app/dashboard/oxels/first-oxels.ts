import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';

import type { OxelRow } from '../../../contract/boxes';
import { PagedList } from '../../core/paged-list';
import { BoxesService, FIRST_BOXES } from '../../stores/boxes-service';
import { BoxesSynchronizer } from '../../stores/boxes-synchronizer';

/** For a view with the first of the user's Oxels: they are as dialogs have left them, and a new one stands before them. */
export function firstOxels(): PagedList<OxelRow> {
  const boxesService = inject(BoxesService);
  const boxesSynchronizer = inject(BoxesSynchronizer);
  const list = new PagedList<OxelRow>(() => boxesService.getFirstPlaces(), {
    perPage: FIRST_BOXES,
    isPreview: true,
  });
  boxesSynchronizer.keepInStep(list);
  boxesSynchronizer
    .on('placeAdded')
    .pipe(takeUntilDestroyed())
    // Also into an answer that is on its way: the service may list it behind the first few.
    .subscribe((oxel) => list.add(oxel));
  // Another one comes into the row.
  boxesSynchronizer
    .on('boxDeleted')
    .pipe(takeUntilDestroyed())
    .subscribe(() => void list.refresh());
  void list.restart();
  return list;
}
