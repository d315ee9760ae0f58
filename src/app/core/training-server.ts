import { Injectable, inject } from '@angular/core';

import { Server } from '../session/server';
import { ENVIRONMENT_GLOBALS } from '../startup/environment-globals';
import { Appdatasynch } from './appdatasynch';

/** What answers the training apps beside the service. It knows the open app on its box, and nothing of the session. */
@Injectable({ providedIn: 'root' })
export class TrainingServer extends Server {
  private readonly openApp = inject(Appdatasynch).value;
  protected readonly address = inject(ENVIRONMENT_GLOBALS).KMX_API_URL;

  protected headers(): Record<string, string> {
    const { appUID = '', extraToken = '' } = this.openApp() ?? {};
    return { Authorization: `Bearer ${extraToken}`, app_uid: appUID };
  }
}
