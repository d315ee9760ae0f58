import { Injectable, inject } from '@angular/core';

import { Appdatasynch } from './appdatasynch';
import { BoxSyncService } from './box-sync-service';

/** Where an app stands, as requests name it. */
export interface AppPlace {
  readonly context_id: number;
  readonly app_uid: string;
}

/** That of the app that is open now. */
@Injectable({ providedIn: 'root' })
export class AppScope implements AppPlace {
  private readonly openApp = inject(Appdatasynch).value;
  protected readonly openBox = inject(BoxSyncService).value;

  get context_id(): number {
    return Number(this.openBox()?.objid);
  }

  /** Of several apps on the box each has an instance of its own, and rights are kept by that. */
  get app_uid(): string {
    return this.openApp()?.appUID ?? '';
  }

  /** For what takes several steps: another box may be open by the last one. */
  hold(): AppPlace {
    const { context_id, app_uid } = this;
    return { context_id, app_uid };
  }
}
