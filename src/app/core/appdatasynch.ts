import { Injectable, linkedSignal } from '@angular/core';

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
export class Appdatasynch extends StateHolder<OpenApp> {
  /** What of it is shown, where it holds things of several kinds. Each opening begins with the app itself. */
  readonly part = linkedSignal<OpenApp | undefined, AppRecord | undefined>({
    source: this.value,
    computation: () => undefined,
  });
}
