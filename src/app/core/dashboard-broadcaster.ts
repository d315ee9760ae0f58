import { Injectable } from '@angular/core';

import { EventBus } from '../session/event-bus';

/** Figures that the views of the summary dashboard pass to each other, out of everybody else's hearing. */
interface Events {
  activeGroupCount: number;
  numberOfItems: { items: number; label: string };
  placeOwner: string | undefined;
  refreshQuota: void;
}

@Injectable({ providedIn: 'root' })
export class DashboardBroadcaster extends EventBus<Events> {}
