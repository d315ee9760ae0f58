import type { HttpErrorResponse, HttpRequest } from '@angular/common/http';
import { Injectable } from '@angular/core';

import type { Cluster, Organization } from '../../contract/records';
import { EventBus } from './event-bus';

/** A request that the service turned away, and how. */
export interface FailedReply {
  request: HttpRequest<unknown>;
  reply: HttpErrorResponse;
}

/** What the whole client may want to hear: session, tenant and, later, the open box and its lists. */
interface Events {
  'auth-loginRequired': FailedReply;
  'auth-logoutRequired': FailedReply;
  CLUSTER_CHANGED: Cluster;
  LOGIN_STATUS_CHANGED: 'LOGGED_IN';
  ORGANIZATION_CHANGED: Organization | undefined;
  ORGANIZATION_LIST_CHANGED: Record<string, Organization>;
}

@Injectable({ providedIn: 'root' })
export class ApplicationEvents extends EventBus<Events> {}
