import { HttpClient, HttpErrorResponse, HttpParams } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Observable, firstValueFrom } from 'rxjs';

import type { SessionUser } from '../../contract/session';
import { ENVIRONMENT_GLOBALS } from '../startup/environment-globals';
import { Credentials, LEAVES_SIGN_ON, LoginSrv, SignedOn } from './login-srv';
import { inUsualForm } from './usual-form';

/** Path of the single sign-on. It is on the host of the page, even if the service runs on another host. */
const ADDRESS = '/server/sso/api.php';

const PATIENCE = 10_000;

export interface SignedOnPerson extends SignedOn {
  id: number;
}

/** Requests to the single sign-on that several products share. Loaded only where single sign-on is enabled. */
@Injectable({ providedIn: 'root' })
export class SignOnSrv {
  private readonly http = inject(HttpClient);
  private readonly service = inject(ENVIRONMENT_GLOBALS).VN_API_URL;
  private readonly loginSrv = inject(LoginSrv);
  private leaving: Promise<unknown> = Promise.resolve();

  /**
   * Registers this browser at the single sign-on, which redirects to its own host for that. The client may not read the
   * response from there, and doesn't need to: it is a script for older pages.
   */
  async attach(): Promise<void> {
    const response = await fetch(`${ADDRESS}?command=attach&format=jsonp&callback=attached&t=${Date.now()}`, {
      mode: 'no-cors',
      credentials: 'include',
      signal: AbortSignal.timeout(PATIENCE),
    });
    if (response.type !== 'opaque' && !response.ok) {
      throw new HttpErrorResponse({ status: response.status, error: await response.text() });
    }
  }

  /** Returns the user who is signed on in this browser, if any. */
  async getUserinfo(): Promise<SignedOnPerson | undefined> {
    await this.leaving;
    const answer = await firstValueFrom(this.ask('getUserinfo'));
    const info = inUsualForm(answer) as SignedOnPerson | undefined;
    if (info && (!info.uid || !info.token)) {
      throw new Error('The sign-on gave an answer that tells nobody');
    }
    return info;
  }

  /** Starts a session at the service. Users with `Credentials` are signed on first. Rejects with a `RequestFailure`. */
  async begin(who: Credentials | SignedOn): Promise<SessionUser> {
    const { uid, token } = 'token' in who ? who : await this.logIn(who);
    return this.loginSrv.ask(`${this.service}login`, { uid, cluster: who.cluster, myToken: token });
  }

  private async logIn(form: Credentials): Promise<SignedOn> {
    // A pending sign-off would end the new sign-on.
    await this.leaving;
    const person = await this.loginSrv.ask<SignedOn>(`${ADDRESS}?command=login&t=${Date.now()}`, form, true);
    localStorage.removeItem(LEAVES_SIGN_ON);
    return person;
  }

  async logOut(): Promise<void> {
    this.leaving = firstValueFrom(this.ask('logout', new HttpParams())).catch(() => undefined);
    await this.leaving;
  }

  private ask<Reply>(command: string, form?: HttpParams): Observable<Reply> {
    const options = { timeout: PATIENCE, params: { command, t: Date.now() } };
    return form ? this.http.post<Reply>(ADDRESS, form, options) : this.http.get<Reply>(ADDRESS, options);
  }
}
