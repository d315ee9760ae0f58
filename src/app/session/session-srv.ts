import { HttpClient, HttpContext, HttpErrorResponse } from '@angular/common/http';
import { Injectable, Injector, inject } from '@angular/core';
import { catchError, of } from 'rxjs';

import type { SessionUser } from '../../contract/session';
import { ENVIRONMENT_GLOBALS } from '../startup/environment-globals';
import { Translations } from '../startup/translations';
import { DEVICE_ID, TOLD_DEVICE } from './device';
import { RequestFailure, isRefusal, strict } from './failure-styles';
import { SESSION_HEADER, STORED_TOKEN, WITH_SESSION } from './session-interceptor';
import type { SignOnSrv } from './sign-on-srv';

export interface Credentials {
  username: string;
  password: string;
  cluster?: string;
}

/** Whom the single sign-on knows in this browser. Its token is good for a login, and kept nowhere. */
export interface SignedOn {
  uid: string;
  token: string;
  cluster?: string;
}

/** In local storage: somebody has signed out, and the sign-on has not said yet that it knows nobody any more. */
export const LEAVES_SIGN_ON = 'leavesSignOn';

/** Begins and ends sessions at the service. */
@Injectable({ providedIn: 'root' })
export class SessionSrv {
  private readonly http = inject(HttpClient);
  private readonly injector = inject(Injector);
  private readonly settings = inject(ENVIRONMENT_GLOBALS);
  private readonly translations = inject(Translations);

  /** Rejects with a `RequestFailure`. */
  async begin(who: Credentials | SignedOn): Promise<SessionUser> {
    return this.settings.SSO_DISABLE
      ? this.askFor(`${this.settings.VN_API_URL}login-mobile`, who)
      : (await this.signOn()).begin(who);
  }

  /** For whoever signs in: here, or at the sign-on. */
  async askFor<Reply extends SessionUser | SignedOn>(address: string, form: object): Promise<Reply> {
    const context = new HttpContext().set(WITH_SESSION, false);
    const device = this.settings.IS_PHONE_BUILD && localStorage.getItem(DEVICE_ID);
    const body = device ? { ...form, registration_id: device } : form;
    const request = this.http.post(address, body, { context });
    // A login that breaks may still bring words of its own.
    const told = request.pipe(
      catchError((failure: HttpErrorResponse) => (isRefusal(failure.error) ? of(failure.error) : of(null))),
    );
    const otherwise = this.translations.get('LOGIN_PAGE.GENERIC_ERROR');
    const reply = await strict<Reply & { authToken?: unknown; token?: unknown }>(told, otherwise);
    if (!reply.authToken && !reply.token) {
      throw { error: otherwise } satisfies RequestFailure;
    }
    if (device) {
      localStorage.setItem(TOLD_DEVICE, device);
    }
    return reply;
  }

  /**
   * Nobody waits for it: the session ends here whatever is answered. Who signs out leaves the sign-on first. With its
   * user, what is written to them no longer goes to this device.
   */
  async end(token: string, user_id?: number | null, signsOut = false): Promise<void> {
    const registration_id = user_id !== undefined && localStorage.getItem(DEVICE_ID);
    const body = registration_id ? { user_id, registration_id, phonegap: 'yes' } : {};
    if (signsOut && !this.settings.SSO_DISABLE) {
      localStorage.setItem(LEAVES_SIGN_ON, 'true');
      await this.signOn().then(
        (signOn) => signOn.logOut(),
        () => undefined,
      );
    }
    this.tellEnd(body, { [SESSION_HEADER]: token });
  }

  /**
   * Until it is heard, a phone goes on showing what is written to whoever has left. The next user takes that over.
   * The pause is in milliseconds.
   */
  private tellEnd(body: object, headers: Record<string, string>, pause = 10_000): void {
    const context = new HttpContext().set(WITH_SESSION, false);
    this.http.post(`${this.settings.VN_API_URL}logout`, body, { context, headers }).subscribe({
      error: ({ status }: HttpErrorResponse) => {
        if (status > 0 && status < 500) {
          return;
        }
        setTimeout(() => {
          if (!localStorage.getItem(STORED_TOKEN)) {
            this.tellEnd(body, headers, pause * 2);
          }
        }, pause);
      },
    });
  }

  private async signOn(): Promise<SignOnSrv> {
    return this.injector.get((await import('./sign-on-srv')).SignOnSrv);
  }
}
