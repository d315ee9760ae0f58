import { Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';

import type { Certificate } from '../../../contract/training';
import type { PagedList } from '../../core/paged-list';
import { EventBus } from '../../session/event-bus';

interface Events {
  /** Some were created. The answer of the service holds only one of them. */
  certificatesCreated: undefined;
  certificateChanged: Partial<Certificate> & Pick<Certificate, 'id'>;
  certificateDeleted: Pick<Certificate, 'id'>;
}

/** Tells what has become of documents to whoever shows them. */
@Injectable({ providedIn: 'root' })
export class KmxCertificatesSynchService extends EventBus<Events> {
  /** For a view with a list of them: as long as it lives, the list is as the user has left it. */
  keepInStep(list: PagedList<Certificate>): void {
    this.on('certificatesCreated')
      .pipe(takeUntilDestroyed())
      .subscribe(() => void list.refresh());
    this.on('certificateChanged')
      .pipe(takeUntilDestroyed())
      .subscribe((change) => {
        list.change(change);
        this.askAgain(list);
      });
    this.on('certificateDeleted')
      .pipe(takeUntilDestroyed())
      .subscribe(({ id }) => {
        list.remove(id);
        this.askAgain(list);
      });
  }

  /** What is on its way may still tell of things as they were. Others may have moved up, with no page left to see them on. */
  private askAgain(list: PagedList<Certificate>): void {
    const shown = list.items().length;
    const before = (list.page() - 1) * list.choice().perPage;
    const isLastPage = list.page() >= list.pages();
    const hidesSome = (isLastPage || shown === 0) && before + shown < list.total()!;
    if (list.loading.underWay() || hidesSome) {
      void list.refresh();
    }
  }
}
