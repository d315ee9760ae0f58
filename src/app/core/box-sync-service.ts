import { Injectable } from '@angular/core';

import type { OpenBox } from './open-box';
import { StateHolder } from './state-holder';

/** The box that is open; none while nobody is signed in, and where one could not be opened. */
@Injectable({ providedIn: 'root' })
export class BoxSyncService extends StateHolder<OpenBox> {}
