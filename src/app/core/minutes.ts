import { DestroyRef, Injectable, Signal, inject, signal } from '@angular/core';

/** Shared timer for all views that show the current time or an age. */
@Injectable({ providedIn: 'root' })
class Clock {
  readonly now = signal(new Date());

  constructor() {
    const timer = setInterval(() => this.now.set(new Date()), 60_000);
    inject(DestroyRef).onDestroy(() => clearInterval(timer));
  }
}

/** The current time, updated every minute, since pages stay open for days. */
export function minutes(): Signal<Date> {
  return inject(Clock).now.asReadonly();
}
