import { Injectable } from '@angular/core';

import { EventBus } from './event-bus';

interface Events {
  /** The service has turned a request away, since the session with this token is over. */
  'auth-logoutRequired': { token?: string };
}

/** What the service says of the session. */
@Injectable({ providedIn: 'root' })
export class SessionEvents extends EventBus<Events> {}
