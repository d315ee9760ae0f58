import { Injectable } from '@angular/core';

import type { OpenBox } from './open-box';
import { StateHolder } from './state-holder';

/** The open box. `undefined` while no user is signed in, and after a box could not be opened. */
@Injectable({ providedIn: 'root' })
export class BoxSyncService extends StateHolder<OpenBox> {}
