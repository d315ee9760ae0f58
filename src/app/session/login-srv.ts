import { HttpClient, HttpErrorResponse, HttpParams } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { catchError, of } from 'rxjs';

import type { SessionUser } from '../../contract/session';
import { ENVIRONMENT_GLOBALS } from '../startup/environment-globals';
import { Translations } from '../startup/translations';
import { RequestFailure, isRefusal, strict } from './failure-styles';
import { DEVICE_ID } from './pushes';
import { REQUEST_TIMEOUT_MS } from './request-timeout';

export interface Credentials {
  username: string;
  password: string;
  cluster?: string;
}

/** A user known to the single sign-on in this browser. `token` is valid for one login and is never stored. */
export interface SignedOn {
  uid: string;
  token: string;
  cluster?: string;
}

/** Local storage key. Set from signing out until the single sign-on confirms that no user is signed on. */
export const LEAVES_SIGN_ON = 'leavesSignOn';

/** Sends login requests to the service or to the single sign-on. */
@Injectable({ providedIn: 'root' })
export class LoginSrv {
  private readonly http = inject(HttpClient);
  private readonly isPhone = inject(ENVIRONMENT_GLOBALS).IS_PHONE_BUILD;
  private readonly timeout = inject(REQUEST_TIMEOUT_MS);
  private readonly translations = inject(Translations);

  /**
   * Sends login data as JSON, or like an HTML form with `asForm`, and returns the user. Rejects with a `RequestFailure`.
   */
  async ask<Reply extends SessionUser | SignedOn>(
    address: string,
    data: object,
    asForm = false,
  ): Promise<Reply> {
    const device = this.isPhone && localStorage.getItem(DEVICE_ID);
    const body = { ...data, ...(device && { registration_id: device }) };
    const request = this.http.post(address, asForm ? new HttpParams({ fromObject: body }) : body);
    // A response with an error status may still contain an error text for the user.
    const response = request.pipe(
      catchError((failure: HttpErrorResponse) => (isRefusal(failure.error) ? of(failure.error) : of(null))),
    );
    const otherwise = this.translations.get('LOGIN_PAGE.GENERIC_ERROR');
    const reply = await strict<Reply & { authToken?: unknown; token?: unknown }>(
      response,
      otherwise,
      this.timeout,
    );
    if (!reply.authToken && !reply.token) {
      throw { error: otherwise } satisfies RequestFailure;
    }
    return reply;
  }
}
