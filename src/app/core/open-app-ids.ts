import { Injectable, inject } from '@angular/core';

import { Appdatasynch } from './appdatasynch';
import { BoxSyncService } from './box-sync-service';

/** Parameters of a request that identify a box and an app's instance in it. */
export interface AppIds {
  readonly context_id: number;
  readonly app_uid: string;
}

/** The open box, and the instance of the open app in it. */
@Injectable({ providedIn: 'root' })
export class OpenAppIds implements AppIds {
  private readonly openApp = inject(Appdatasynch).value;
  protected readonly openBox = inject(BoxSyncService).value;

  get context_id(): number {
    return Number(this.openBox()?.objid);
  }

  /** Id of the app's instance in the open box. The service keeps the rights of each instance separately. */
  get app_uid(): string {
    return this.openApp()?.appUID ?? '';
  }

  /** Returns a copy that doesn't change when the user opens another box. Use it for work in several steps. */
  copy(): AppIds {
    const { context_id, app_uid } = this;
    return { context_id, app_uid };
  }
}
