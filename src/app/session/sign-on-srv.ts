import { HttpClient } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Observable, firstValueFrom } from 'rxjs';

import type { SessionUser } from '../../contract/session';
import { ENVIRONMENT_GLOBALS } from '../startup/environment-globals';
import { Credentials, LEAVES_SIGN_ON, LoginSrv, SignedOn } from './login-srv';

/** On the page's own host, wherever the service itself may be. */
const ADDRESS = '/server/sso/api.php';

const PATIENCE = 10_000;

export interface SignedOnPerson extends SignedOn {
  id: number | string;
}

/** What is asked of the single sign-on that several products share. Loaded only where there is one. */
@Injectable({ providedIn: 'root' })
export class SignOnSrv {
  private readonly http = inject(HttpClient);
  private readonly service = inject(ENVIRONMENT_GLOBALS).VN_API_URL;
  private readonly loginSrv = inject(LoginSrv);
  private leaving: Promise<unknown> = Promise.resolve();

  /** Makes this browser known to it. The answer is a script for older pages: here it is text, and nobody reads it. */
  async attach(): Promise<void> {
    const params = { command: 'attach', format: 'jsonp', callback: 'attached', t: Date.now() };
    await firstValueFrom(this.http.get(ADDRESS, { timeout: PATIENCE, params, responseType: 'text' }));
  }

  /** Who is signed on in this browser, if anybody. */
  async getUserinfo(): Promise<SignedOnPerson | undefined> {
    await this.leaving;
    const info = await firstValueFrom(this.ask<SignedOnPerson>('getUserinfo'));
    if (Object.keys(info ?? {}).length === 0) {
      return undefined;
    }
    if (!info.uid || !info.token) {
      throw new Error('The sign-on gave an answer that tells nobody');
    }
    return info;
  }

  /** Whoever is not signed on yet becomes so by their password. Rejects with a `RequestFailure`. */
  async begin(who: Credentials | SignedOn): Promise<SessionUser> {
    const { uid, token } = 'token' in who ? who : await this.logIn(who);
    return this.loginSrv.ask(`${this.service}login`, { uid, cluster: who.cluster, myToken: token });
  }

  private async logIn(form: Credentials): Promise<SignedOn> {
    // Or the way out of the one before would close behind them.
    await this.leaving;
    const person = await this.loginSrv.ask<SignedOn>(`${ADDRESS}?command=login&t=${Date.now()}`, form);
    localStorage.removeItem(LEAVES_SIGN_ON);
    return person;
  }

  async logOut(): Promise<void> {
    this.leaving = firstValueFrom(this.ask('logout', {})).catch(() => undefined);
    await this.leaving;
  }

  private ask<Reply>(command: string, form?: object): Observable<Reply> {
    const options = { timeout: PATIENCE, params: { command, t: Date.now() } };
    return form ? this.http.post<Reply>(ADDRESS, form, options) : this.http.get<Reply>(ADDRESS, options);
  }
}
