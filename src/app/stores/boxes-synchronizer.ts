import { Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';

import type { ContextRow, OxelRow } from '../../contract/boxes';
import type { PagedList } from '../core/paged-list';
import { EventBus } from '../session/event-bus';

export type BoxRow = OxelRow | ContextRow;

interface Events {
  placeAdded: OxelRow;
  contextAdded: ContextRow;
  boxChanged: Pick<BoxRow, 'id'> & Partial<BoxRow>;
  boxDeleted: Pick<BoxRow, 'id'>;
  /**
   * A context was moved, or the service has created one for a new course. Lists that may contain it have to be
   * reloaded.
   */
  contextPlaced: Pick<ContextRow, 'id'>;
}

/** Events that keep lists of boxes and the open box up to date after a change in a dialog. */
@Injectable({ providedIn: 'root' })
export class BoxesSynchronizer extends EventBus<Events> {
  /** Applies changed and deleted boxes to `list` until the calling component is destroyed. */
  keepInStep<Row extends BoxRow>(list: PagedList<Row>): void {
    this.on('boxChanged')
      .pipe(takeUntilDestroyed())
      .subscribe((box) => list.change(box as Pick<Row, 'id'> & Partial<Row>));
    this.on('boxDeleted')
      .pipe(takeUntilDestroyed())
      .subscribe(({ id }) => list.remove(id));
  }
}
