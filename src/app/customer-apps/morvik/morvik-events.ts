import { Injectable, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';

import { EventBus } from '../../session/event-bus';

interface Events {
  /** A job was created, changed or removed: every list that tells of jobs is to be asked for anew. */
  morvikMachineInfoChangedNeedReload: undefined;
}

@Injectable({ providedIn: 'root' })
export class MorvikEvents extends EventBus<Events> {}

/** For a view that shows something of jobs: `reload` asks for it anew. */
export function onJobsChanged(reload: () => unknown): void {
  inject(MorvikEvents)
    .on('morvikMachineInfoChangedNeedReload')
    .pipe(takeUntilDestroyed())
    .subscribe(() => void reload());
}
