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
  /** Moved, or made by the service for something new. What lies in it and around it, only the service knows. */
  contextPlaced: Pick<ContextRow, 'id'>;
}

/** Tells every list of boxes, and whoever shows the open one, what a dialog has changed. */
@Injectable({ providedIn: 'root' })
export class BoxesSynchronizer extends EventBus<Events> {
  /** For a view with a list: as long as it lives, its boxes are as dialogs have left them. */
  keepInStep<Row extends BoxRow>(list: PagedList<Row>): void {
    this.on('boxChanged')
      .pipe(takeUntilDestroyed())
      .subscribe((box) => list.change(box as Pick<Row, 'id'> & Partial<Row>));
    this.on('boxDeleted')
      .pipe(takeUntilDestroyed())
      .subscribe(({ id }) => list.remove(id));
  }
}
