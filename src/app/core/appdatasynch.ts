import { Injectable } from '@angular/core';

import type { AppRecord } from './app-record';
import { StateHolder } from './state-holder';

/** Set as one, so that an app never meets the instance or the token of another. */
export interface OpenApp {
  app: AppRecord;
  /** The app's instance on the open box, and the token for the app's own service, if it has one. */
  appUID?: string;
  extraToken?: string;
}

/** The app that is open. */
@Injectable({ providedIn: 'root' })
export class Appdatasynch extends StateHolder<OpenApp> {}
