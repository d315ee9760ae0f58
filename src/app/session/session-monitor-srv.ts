import { Injectable, inject } from '@angular/core';

import { readCachedUser } from './cached-user';
import { otherWindows } from './other-windows';
import { SessionScope } from './session-scope';
import { StateRouter } from './state-router';
import { needsSession } from './states';

const PAUSE = 30_000;

/** Notices that the session is gone from this browser, because another window signed out for example. */
@Injectable({ providedIn: 'root' })
export class SessionMonitorSrv {
  private readonly stateRouter = inject(StateRouter);
  private pending?: ReturnType<typeof setTimeout>;

  constructor() {
    inject(SessionScope).join(() => this.stop());
    otherWindows().subscribe(() => {
      if (this.pending) {
        this.stop();
        this.check();
      }
    });
  }

  start(): void {
    this.stop();
    this.pending = setTimeout(() => this.check(), PAUSE);
  }

  stop(): void {
    clearTimeout(this.pending);
    this.pending = undefined;
  }

  private check(): void {
    const state = this.stateRouter.current;
    if (state && needsSession(state) && !readCachedUser()) {
      void this.stateRouter.go('vontrelLogout', {});
    } else {
      this.start();
    }
  }
}
