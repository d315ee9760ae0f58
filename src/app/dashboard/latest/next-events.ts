import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter } from 'rxjs';

import type { PlannerEvent } from '../../../contract/planner';
import { ContentSynchronizer } from '../../core/content-synchronizer';
import type { PagedList } from '../../core/paged-list';

/** For a view with the next few events: on another day one has another place among them, or none. */
export function keepNext(events: PagedList<PlannerEvent>): void {
  inject(ContentSynchronizer)
    .on('itemChanged')
    .pipe(
      filter(({ type }) => type === 'planner'),
      takeUntilDestroyed(),
    )
    .subscribe(() => void events.refresh());
}
