import { DestroyRef, Signal, inject, signal } from '@angular/core';

/** The present time, told anew every minute: pages stay open for days. */
export function minutes(): Signal<Date> {
  const now = signal(new Date());
  const timer = setInterval(() => now.set(new Date()), 60_000);
  inject(DestroyRef).onDestroy(() => clearInterval(timer));
  return now.asReadonly();
}
