import { Injectable, Injector, inject, runInInjectionContext } from '@angular/core';

import { Server } from '../session/server';
import { ENVIRONMENT_GLOBALS } from '../startup/environment-globals';
import type { AppIds } from './open-app-ids';

/** The server of the training apps. It has no sessions: it authenticates an app's instance in a box. */
@Injectable({ providedIn: 'root' })
export class TrainingServer {
  private readonly injector = inject(Injector);

  /** Returns the server for requests in the name of this instance. */
  as(app: AppIds): Server {
    return runInInjectionContext(this.injector, () => new ServerOfApp(app));
  }
}

class ServerOfApp extends Server {
  protected readonly address = inject(ENVIRONMENT_GLOBALS).KMX_API_URL;

  constructor(private readonly app: AppIds) {
    super();
  }

  protected headers(): Record<string, string> {
    const { app_uid, token } = this.app;
    return { Authorization: `Bearer ${token}`, app_uid };
  }
}
