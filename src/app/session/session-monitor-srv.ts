/*
 * Looks for the cached user every 30 seconds once started, and at once when `otherWindows` emits.
 * Each check that finds nothing wrong schedules the next one.
 */
import { Injectable, inject } from '@angular/core';

import { readCachedUser } from './cached-user';
import { otherWindows } from './other-windows';
import { StateRouter } from './state-router';
import { needsSession } from './states';

const PAUSE = 30_000;

/** Signs this window out when its session was removed from the browser, usually by signing out in another window. */
@Injectable({ providedIn: 'root' })
export class SessionMonitorSrv {
  private readonly stateRouter = inject(StateRouter);
  private pending?: ReturnType<typeof setTimeout>;

  constructor() {
    otherWindows().subscribe(() => {
      // Events are ignored before `start` and after `stop`.
      if (this.pending) {
        this.stop();
        this.check();
      }
    });
  }

  start(): void {
    // Without this, a second `start` would leave two timers running.
    this.stop();
    this.pending = setTimeout(() => this.check(), PAUSE);
  }

  stop(): void {
    clearTimeout(this.pending);
    this.pending = undefined;
  }

  private check(): void {
    const state = this.stateRouter.current;
    // Before the first navigation has finished, `state` is undefined, so the check is just
    // repeated later.
    if (state && needsSession(state) && !readCachedUser()) {
      void this.stateRouter.go('vontrelLogout', {});
    } else {
      this.start();
    }
  }
}
