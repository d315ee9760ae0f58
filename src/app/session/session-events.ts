import { Injectable } from '@angular/core';

import { EventBus } from './event-bus';

interface Events {
  /** The service has answered with 401: the session with this token has ended. */
  'auth-logoutRequired': { token?: string };
  /**
   * The session has ended, and its data is about to be removed from the browser's storage. Only for what would go on by
   * itself, is visible on every page or would be wrong later: all else stays for the same user, or goes with the page.
   */
  ended: void;
}

/** What happens to the session. */
@Injectable({ providedIn: 'root' })
export class SessionEvents extends EventBus<Events> {}
