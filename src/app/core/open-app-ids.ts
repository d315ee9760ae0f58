import { Injectable, inject } from '@angular/core';

import { Appdatasynch } from './appdatasynch';
import { BoxSyncService } from './box-sync-service';

/** Identifies a box and an app's instance in it. The token is that of the instance, for the app's own server. */
export interface AppIds {
  readonly context_id: number;
  readonly app_uid: string;
  readonly token: string;
}

/**
 * The open box, and the instance of the open app in it. They change when the user opens another box, so this isn't an `AppIds`:
 * requests that change something require a `copy`, made when the user begins.
 */
@Injectable({ providedIn: 'root' })
export class OpenAppIds {
  private readonly openApp = inject(Appdatasynch).value;
  protected readonly openBox = inject(BoxSyncService).value;

  get context_id(): number {
    return Number(this.openBox()?.objid);
  }

  /** Id of the app's instance in the open box. The service keeps the rights of each instance separately. */
  get app_uid(): string {
    return this.openApp()?.appUID ?? '';
  }

  copy(): AppIds {
    const { context_id, app_uid } = this;
    return { context_id, app_uid, token: this.openApp()?.extraToken ?? '' };
  }
}
