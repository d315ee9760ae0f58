import type { HttpErrorResponse, HttpRequest } from '@angular/common/http';
import { Injectable } from '@angular/core';

import { EventBus } from './event-bus';
import type { SignedOn } from './session-srv';

interface Events {
  /** The service has turned a request away, since its session is over. */
  'auth-logoutRequired': { request: HttpRequest<unknown>; reply: HttpErrorResponse };
  /** The single sign-on knows who this visitor is. */
  'signed-on': SignedOn;
}

/** What the service and the sign-on say of the session. */
@Injectable({ providedIn: 'root' })
export class SessionEvents extends EventBus<Events> {}
