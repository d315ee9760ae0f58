import { Injectable } from '@angular/core';

import type { ContextRow, OxelRow } from '../../contract/records';
import { EventBus } from '../core/event-bus';

export type BoxRow = OxelRow | ContextRow;

interface Events {
  placeAdded: OxelRow;
  contextAdded: ContextRow;
  boxChanged: Pick<BoxRow, 'id'> & Partial<BoxRow>;
  boxDeleted: Pick<BoxRow, 'id'>;
}

/** Tells every list of boxes, and whoever shows the open one, what a dialog has changed. */
@Injectable({ providedIn: 'root' })
export class BoxesSynchronizer extends EventBus<Events> {}
