import { Injectable, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';

import { EventBus } from '../../session/event-bus';

interface Events {
  /** A job was created, changed or removed. Every list with data about jobs has to be reloaded. */
  morvikMachineInfoChangedNeedReload: undefined;
}

@Injectable({ providedIn: 'root' })
export class MorvikEvents extends EventBus<Events> {}

/** Calls `reload` whenever a job has changed, until the calling view is destroyed. */
export function onJobsChanged(reload: () => unknown): void {
  inject(MorvikEvents)
    .on('morvikMachineInfoChangedNeedReload')
    .pipe(takeUntilDestroyed())
    .subscribe(() => void reload());
}
