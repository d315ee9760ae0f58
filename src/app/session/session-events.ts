import type { HttpErrorResponse, HttpRequest } from '@angular/common/http';
import { Injectable } from '@angular/core';

import { EventBus } from './event-bus';

/** A request that the service turned away, and how. */
interface FailedReply {
  request: HttpRequest<unknown>;
  reply: HttpErrorResponse;
}

interface Events {
  'auth-loginRequired': FailedReply;
  'auth-logoutRequired': FailedReply;
}

/** What the service says of the session by turning a request away. */
@Injectable({ providedIn: 'root' })
export class SessionEvents extends EventBus<Events> {}
