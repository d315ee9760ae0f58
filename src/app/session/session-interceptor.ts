import { HttpContextToken, HttpErrorResponse, HttpInterceptorFn } from '@angular/common/http';
import { DOCUMENT, inject } from '@angular/core';
import { tap } from 'rxjs';

import { ENVIRONMENT_GLOBALS } from '../startup/environment-globals';
import { SessionEvents } from './session-events';

/** The service's own name for the session header; it is not the usual `Authorization`. */
export const SESSION_HEADER = 'Authentication';

export const STORED_TOKEN = 'authToken';

/** False for signing in and out: these neither belong to the stored session nor can they end it. */
export const WITH_SESSION = new HttpContextToken(() => true);

/**
 * Sends the session along to the service, and to nobody else, and announces its 401 before the one who asked
 * sees it. A 403 is a failure like others: whoever asked tells it.
 */
export const sessionInterceptor: HttpInterceptorFn = (request, next) => {
  const sessionEvents = inject(SessionEvents);
  const { baseURI } = inject(DOCUMENT);
  const service = inject(ENVIRONMENT_GLOBALS).VN_SERVER;

  const token = localStorage.getItem(STORED_TOKEN);
  const atService = new URL(request.url, baseURI).origin === new URL(service, baseURI).origin;
  const sent =
    token && atService && request.context.get(WITH_SESSION)
      ? request.clone({ setHeaders: { [SESSION_HEADER]: token } })
      : request;

  return next(sent).pipe(
    tap({
      error: (reply: HttpErrorResponse) => {
        if (atService && reply.status === 401) {
          sessionEvents.broadcast('auth-logoutRequired', { request: sent, reply });
        }
      },
    }),
  );
};
