import { Injectable } from '@angular/core';

import { EventBus } from './event-bus';

interface Events {
  /** The service has answered with 401: the session with this token has ended. */
  'auth-logoutRequired': { token?: string };
}

/** Session events that are triggered by responses of the service. */
@Injectable({ providedIn: 'root' })
export class SessionEvents extends EventBus<Events> {}
