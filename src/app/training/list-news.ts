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
        this.askAgain(list);
      });
    this.on('deleted')
      .pipe(takeUntilDestroyed())
      .subscribe(({ id }) => {
        list.remove(id);
        this.askAgain(list);
      });
  }

  /** What is on its way may still tell of things as they were. Others may have moved up, with no page left to see them on. */
  private askAgain(list: PagedList<Row>): void {
    const shown = list.items().length;
    const before = (list.page() - 1) * list.choice().perPage;
    const isLastPage = list.page() >= list.pages();
    const hidesSome = (isLastPage || shown === 0) && before + shown < list.total()!;
    if (list.loading.underWay() || hidesSome) {
      void list.refresh();
    }
  }
}
