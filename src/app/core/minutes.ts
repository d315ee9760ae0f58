import { DestroyRef, Injectable, Signal, inject, signal } from '@angular/core';

/** One clock for all that shows how late it is. */
@Injectable({ providedIn: 'root' })
class Clock {
  readonly now = signal(new Date());

  constructor() {
    const timer = setInterval(() => this.now.set(new Date()), 60_000);
    inject(DestroyRef).onDestroy(() => clearInterval(timer));
  }
}

/** The present time, told anew every minute: pages stay open for days. */
export function minutes(): Signal<Date> {
  return inject(Clock).now.asReadonly();
}
