import { Injectable, inject } from '@angular/core';

import { Appdatasynch } from './appdatasynch';
import { BoxSyncService } from './box-sync-service';

/** The box and the app's instance in it, as requests name them. */
export interface AppPlace {
  readonly context_id: number;
  readonly app_uid: string;
}

/** The box and the instance of the app that is open now. */
@Injectable({ providedIn: 'root' })
export class AppScope implements AppPlace {
  private readonly openApp = inject(Appdatasynch).value;
  protected readonly openBox = inject(BoxSyncService).value;

  get context_id(): number {
    return Number(this.openBox()?.objid);
  }

  /** Id of the app's instance in the open box. The service keeps the rights of each instance separately. */
  get app_uid(): string {
    return this.openApp()?.appUID ?? '';
  }

  /**
   * Returns a copy that stays the same. Use it for work in several steps, as the user may open another box in between.
   */
  hold(): AppPlace {
    const { context_id, app_uid } = this;
    return { context_id, app_uid };
  }
}
