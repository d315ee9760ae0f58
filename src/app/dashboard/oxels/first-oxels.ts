import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';

import type { OxelRow } from '../../../contract/boxes';
import { PagedList } from '../../core/paged-list';
import { BoxesService, FIRST_BOXES } from '../../stores/boxes-service';
import { BoxesSynchronizer } from '../../stores/boxes-synchronizer';

/**
 * Loads the first few of the user's Oxels, and keeps the list up to date while the calling view exists. New Oxels are
 * added at the front.
 */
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
    // Add a new Oxel here instead of reloading the list: the service sends only the first few Oxels, and may sort the
    // new one after them.
    .subscribe((oxel) => list.add(oxel));
  // After a deletion, reload the list, so that the next Oxel fills the gap.
  boxesSynchronizer
    .on('boxDeleted')
    .pipe(takeUntilDestroyed())
    .subscribe(() => void list.refresh());
  void list.restart();
  return list;
}
