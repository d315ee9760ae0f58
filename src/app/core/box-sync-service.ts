import { Injectable } from '@angular/core';

import type { Box } from '../../contract/records';
import { StateHolder } from './state-holder';

/** The box that is open. */
@Injectable({ providedIn: 'root' })
export class BoxSyncService extends StateHolder<Box> {}
