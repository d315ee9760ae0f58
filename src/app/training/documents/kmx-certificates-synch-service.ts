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
      .subscribe((change) => list.change(change));
    this.on('certificateDeleted')
      .pipe(takeUntilDestroyed())
      .subscribe(({ id }) => list.remove(id));
  }
}
