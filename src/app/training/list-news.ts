import { takeUntilDestroyed } from '@angular/core/rxjs-interop';

import type { Identified } from '../core/merged';
import type { PagedList } from '../core/paged-list';
import { EventBus } from '../session/event-bus';

interface Events<Row> {
  created: undefined;
  changed: Partial<Row> & Identified;
  deleted: Identified;
}

/**
 * Event bus for one type of record, such as documents: keeps lists up to date after a record was created, changed or
 * deleted.
 */
export class ListNews<Row extends Identified> extends EventBus<Events<Row>> {
  /** Updates `list` after each event, until the calling component is destroyed. */
  keepInStep(list: PagedList<Row>): void {
    this.on('created')
      .pipe(takeUntilDestroyed())
      .subscribe(() => void list.refresh());
    this.on('changed')
      .pipe(takeUntilDestroyed())
      .subscribe((change) => {
        list.change(change);
        list.catchUp();
      });
    this.on('deleted')
      .pipe(takeUntilDestroyed())
      .subscribe(({ id }) => {
        list.remove(id);
        list.catchUp();
      });
  }
}
