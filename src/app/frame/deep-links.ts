/*
 * Listens on the document from the moment the service is created, and turns each address it
 * receives into either a state of the client or a window.open call. Addresses for which webAddress
 * returns nothing are dropped.
 */
import { Injectable, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent } from 'rxjs';

import { webAddress } from '../core/web-address';
import { StateRouter } from '../session/state-router';

/** Opens URLs that other apps on the phone have passed to the client. The phone shell hands them over as events. */
@Injectable({ providedIn: 'root' })
export class DeepLinks {
  private readonly stateRouter = inject(StateRouter);

  constructor() {
    fromEvent<CustomEvent<string>>(document, 'CUSTOM_EVENT_DEEPLINK')
      .pipe(takeUntilDestroyed())
      .subscribe(({ detail }) => this.open(detail));
  }

  private open(address: string): void {
    const target = webAddress(address);
    if (!target) {
      return;
    }
    // For /app/context/42/home, page is "context" and uid is "42". A path without /app/ leaves
    // below empty, so uid is undefined and the address goes to window.open.
    const [, below = ''] = new URL(target).pathname.split('/app/');
    const [page, uid] = below.split('/').map(decodeURIComponent);
    if (uid === undefined || page === 'settings') {
      window.open(target, '_system', 'location=yes');
    } else if (page === 'context') {
      void this.stateRouter.go('vontrelApp.context', { type: 'context', uid });
    } else {
      void this.stateRouter.go('vontrelApp', {});
    }
  }
}
