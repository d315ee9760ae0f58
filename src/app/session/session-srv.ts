import { HttpClient, HttpErrorResponse } from '@angular/common/http';
import { Injectable, Injector, inject } from '@angular/core';

import type { SessionUser } from '../../contract/session';
import { ENVIRONMENT_GLOBALS } from '../startup/environment-globals';
import { Credentials, LEAVES_SIGN_ON, LoginSrv, SignedOn } from './login-srv';
import { DEVICE_ID } from './pushes';
import { SESSION_HEADER, STORED_TOKEN } from './session-token';
import type { SignOnSrv } from './sign-on-srv';

/** Begins and ends sessions at the service. */
@Injectable({ providedIn: 'root' })
export class SessionSrv {
  private readonly http = inject(HttpClient);
  private readonly injector = inject(Injector);
  private readonly loginSrv = inject(LoginSrv);
  private readonly settings = inject(ENVIRONMENT_GLOBALS);

  /** Starts a session at the service. Rejects with a `RequestFailure`. */
  async begin(who: Credentials | SignedOn): Promise<SessionUser> {
    return this.settings.SSO_DISABLE
      ? this.loginSrv.ask(`${this.settings.VN_API_URL}login-mobile`, who)
      : (await this.signOn()).begin(who);
  }

  /**
   * Ends a session at the service. Callers don't wait, since the client ends the session whatever the response is.
   *
   * With `user_id`, the service also stops sending push messages for this user to this device. `signsOut` ends the
   * single sign-on first.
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
   * Tells the service that the session has ended. Repeats the request until it arrives, since the device keeps showing
   * push messages until then. Stops when a user signs in again, which assigns the device to them. `pause` is the delay
   * before the next attempt in milliseconds.
   */
  private tellEnd(body: object, headers: Record<string, string>, pause = 10_000): void {
    this.http.post(`${this.settings.VN_API_URL}logout`, body, { headers }).subscribe({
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
