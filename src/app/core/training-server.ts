import { Injectable, inject } from '@angular/core';

import { Server } from '../session/server';
import { ENVIRONMENT_GLOBALS } from '../startup/environment-globals';
import { Appdatasynch } from './appdatasynch';

/**
 * The server of the training apps. It has no sessions: a request contains the token of the open app and the id of the
 * app's instance in the box.
 */
@Injectable({ providedIn: 'root' })
export class TrainingServer extends Server {
  private readonly openApp = inject(Appdatasynch).value;
  protected readonly address = inject(ENVIRONMENT_GLOBALS).KMX_API_URL;

  protected headers(): Record<string, string> {
    const { appUID = '', extraToken = '' } = this.openApp() ?? {};
    return { Authorization: `Bearer ${extraToken}`, app_uid: appUID };
  }
}
