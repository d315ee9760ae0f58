import { HttpClient, HttpContext, HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { catchError, of } from 'rxjs';

import type { SessionUser } from '../../contract/session';
import { ENVIRONMENT_GLOBALS } from '../startup/environment-globals';
import { Translations } from '../startup/translations';
import { RequestFailure, isRefusal, strict } from './failure-styles';
import { SESSION_HEADER, WITH_SESSION } from './session-interceptor';

export interface Credentials {
  username: string;
  password: string;
  cluster?: string;
}

/** Begins and ends sessions at the service. */
@Injectable({ providedIn: 'root' })
export class SessionSrv {
  private readonly http = inject(HttpClient);
  private readonly base = inject(ENVIRONMENT_GLOBALS).VN_API_URL;
  private readonly translations = inject(Translations);

  /** Rejects with a `RequestFailure`. */
  async begin(form: Credentials): Promise<SessionUser> {
    const context = new HttpContext().set(WITH_SESSION, false);
    const request = this.http.post(`${this.base}login-mobile`, form, { context });
    // A login that breaks may still bring words of its own.
    const told = request.pipe(
      catchError((failure: HttpErrorResponse) => (isRefusal(failure.error) ? of(failure.error) : of(null))),
    );
    const otherwise = this.translations.get('LOGIN_PAGE.GENERIC_ERROR');
    const user = await strict<SessionUser>(told, otherwise);
    if (!user.authToken) {
      throw { error: otherwise } satisfies RequestFailure;
    }
    return user;
  }

  /** Nobody waits for it: the session ends here whatever the service answers. */
  end(token: string): void {
    const context = new HttpContext().set(WITH_SESSION, false);
    const headers = { [SESSION_HEADER]: token };
    this.http.post(`${this.base}logout`, {}, { context, headers }).subscribe({ error: () => undefined });
  }
}
