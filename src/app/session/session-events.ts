import type { HttpErrorResponse, HttpRequest } from '@angular/common/http';
import { Injectable } from '@angular/core';

import { EventBus } from './event-bus';

interface Events {
  /** The service has turned a request away, since its session is over. */
  'auth-logoutRequired': { request: HttpRequest<unknown>; reply: HttpErrorResponse };
}

/** What the service says of the session. */
@Injectable({ providedIn: 'root' })
export class SessionEvents extends EventBus<Events> {}
