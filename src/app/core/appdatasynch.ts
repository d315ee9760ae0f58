import { Injectable } from '@angular/core';

import type { AppRecord } from './app-record';
import { StateHolder } from './state-holder';

/**
 * The open app with its instance. Replace it as a whole: with a single changed field, an app could get the token of
 * another one.
 */
export interface OpenApp {
  app: AppRecord;
  /** Id of the app's instance in the open box. `extraToken` is its token for the app's own server, if there is one. */
  appUID?: string;
  extraToken?: string;
}

@Injectable({ providedIn: 'root' })
export class Appdatasynch extends StateHolder<OpenApp> {}
