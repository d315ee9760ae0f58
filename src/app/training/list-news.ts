import { takeUntilDestroyed } from '@angular/core/rxjs-interop';

import type { Identified } from '../core/merged';
import type { PagedList } from '../core/paged-list';
import { EventBus } from '../session/event-bus';

interface Events<Row> {
  /** One or several. */
  created: undefined;
  changed: Partial<Row> & Identified;
  deleted: Identified;
}

/** Tells what has become of things of one kind to whoever shows them. */
export class ListNews<Row extends Identified> extends EventBus<Events<Row>> {
  /** For a view with a list of them: as long as it lives, the list is as the user has left it. */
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
