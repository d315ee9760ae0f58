import { HttpClient, HttpErrorResponse } from '@angular/common/http';
import { Injectable, Injector, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';

import type { SessionUser } from '../../contract/session';
import { ENVIRONMENT_GLOBALS } from '../startup/environment-globals';
import { Credentials, LEAVES_SIGN_ON, LoginSrv, SignedOn } from './login-srv';
import { DEVICE_ID } from './pushes';
import { SESSION_HEADER, STORED_TOKEN } from './session-token';
import type { SignOnSrv } from './sign-on-srv';
import { readStored } from './stored';

/** The end of a session of which the service doesn't know yet. */
interface LostEnd {
  readonly token: string;
  readonly body: object;
}

/** Session storage key of the `LostEnd`, which outlives the page: signing out loads it anew. */
const LOST_END = 'lostEnd';

/** Begins and ends sessions at the service. */
@Injectable({ providedIn: 'root' })
export class SessionSrv {
  private readonly http = inject(HttpClient);
  private readonly injector = inject(Injector);
  private readonly loginSrv = inject(LoginSrv);
  private readonly settings = inject(ENVIRONMENT_GLOBALS);

  constructor() {
    const lost = readStored<LostEnd>(LOST_END, { token: '', body: {} }, sessionStorage);
    if (lost) {
      this.repeatEnd(lost);
    }
  }

  /** Starts a session at the service. Rejects with a `RequestFailure`. */
  async begin(who: Credentials | SignedOn): Promise<SessionUser> {
    return this.settings.SSO_DISABLE
      ? this.loginSrv.ask(`${this.settings.VN_API_URL}login-mobile`, who)
      : (await this.signOn()).begin(who);
  }

  /**
   * Ends a session at the service. Callers needn't wait: if the page closes before the service has answered, the next page
   * of this window tells it again.
   *
   * With `user_id`, the service also stops sending push messages for this user to this device. `signsOut` ends the
   * single sign-on first.
   */
  async end(token: string, user_id?: number | null, signsOut = false): Promise<void> {
    const registration_id = user_id !== undefined && localStorage.getItem(DEVICE_ID);
    const body = registration_id ? { user_id, registration_id, phonegap: 'yes' } : {};
    const lost: LostEnd = { token, body };
    sessionStorage.setItem(LOST_END, JSON.stringify(lost));
    if (signsOut) {
      await this.signOff();
    }
    await this.tellEnd(lost);
  }

  /**
   * Tells the service that the session has ended. Resolves after the first attempt, but repeats the request until it
   * arrives, since the device keeps showing push messages until then. `pause` is the delay before the next attempt in
   * milliseconds.
   */
  private async tellEnd(lost: LostEnd, pause = 10_000): Promise<void> {
    const headers = { [SESSION_HEADER]: lost.token };
    try {
      await firstValueFrom(this.http.post(`${this.settings.VN_API_URL}logout`, lost.body, { headers }));
    } catch (failure) {
      const { status } = failure as HttpErrorResponse;
      if (!(status > 0 && status < 500)) {
        setTimeout(() => this.repeatEnd(lost, pause * 2), pause);
        return;
      }
    }
    sessionStorage.removeItem(LOST_END);
  }

  private repeatEnd(lost: LostEnd, pause?: number): void {
    if (localStorage.getItem(STORED_TOKEN)) {
      // Somebody has signed in meanwhile, which has assigned the device to them.
      sessionStorage.removeItem(LOST_END);
    } else {
      void this.tellEnd(lost, pause);
    }
  }

  private async signOff(): Promise<void> {
    if (!this.settings.SSO_DISABLE) {
      localStorage.setItem(LEAVES_SIGN_ON, 'true');
      await this.signOn().then(
        (signOn) => signOn.logOut(),
        () => undefined,
      );
    }
  }

  private async signOn(): Promise<SignOnSrv> {
    return this.injector.get((await import('./sign-on-srv')).SignOnSrv);
  }
}
