import type { HttpErrorResponse, HttpRequest } from '@angular/common/http';
import { Injectable } from '@angular/core';

import type { Cluster, Organization } from '../../contract/tenant';
import type { CreateData } from '../frame/editors';
import { EventBus } from './event-bus';

/** A request that the service turned away, and how. */
export interface FailedReply {
  request: HttpRequest<unknown>;
  reply: HttpErrorResponse;
}

/** Asks for the dialog in which an app creates what it holds. */
export interface AppCreateRequest extends CreateData {
  appId: number;
}

/** What the whole client may want to hear. */
interface Events {
  APP_CREATE: AppCreateRequest;
  'auth-loginRequired': FailedReply;
  'auth-logoutRequired': FailedReply;
  CLUSTER_CHANGED: Cluster;
  LOGIN_STATUS_CHANGED: 'LOGGED_IN';
  ORGANIZATION_CHANGED: Organization | undefined;
  ORGANIZATION_LIST_CHANGED: Record<string, Organization>;
  /** Somebody was invited, or has answered. */
  PUSHER_INVITATION_EVENT: undefined;
}

@Injectable({ providedIn: 'root' })
export class ApplicationEvents extends EventBus<Events> {}
