import { HttpClient, HttpContext, HttpErrorResponse } from '@angular/common/http';
import { Injectable, Injector, inject } from '@angular/core';
import { catchError, of } from 'rxjs';

import type { SessionUser } from '../../contract/session';
import { ENVIRONMENT_GLOBALS } from '../startup/environment-globals';
import { Translations } from '../startup/translations';
import { countVisit } from './analytics';
import { keepCachedUser, readCachedUser } from './cached-user';
import { ClusterSrv, DEFAULT_CLUSTER } from './cluster-srv';
import { isRefusal, strict } from './failure-styles';
import { keepUserMetadata } from './introductions';
import { LocalStorageSrv } from './local-storage-srv';
import { SessionEvents } from './session-events';
import { SESSION_HEADER, STORED_TOKEN, WITH_SESSION } from './session-interceptor';
import { SessionMonitorSrv } from './session-monitor-srv';
import { SessionScope, sessionSignal } from './session-scope';
import { checkIfTokenNotExpire, getTokenExpireTime } from './session-token';
import { StateRouter } from './state-router';
import { SupportChat } from './support-chat';
import { TargetState, keepTargetState } from './target-state';

export interface Credentials {
  username: string;
  password: string;
  cluster?: string;
}

/** The user name that the phone's login form remembers. */
export const REMEMBERED_NAME = 'loginUsername';

const onboarding: TargetState = { state: { name: 'onboardingVONTREL' }, toParams: {} };

/** Who is signed in, and the roads into a session and out of it. */
@Injectable({ providedIn: 'root' })
export class Auth {
  private readonly http = inject(HttpClient);
  private readonly injector = inject(Injector);
  private readonly settings = inject(ENVIRONMENT_GLOBALS);
  private readonly sessionEvents = inject(SessionEvents);
  private readonly clusterSrv = inject(ClusterSrv);
  private readonly localStorageSrv = inject(LocalStorageSrv);
  private readonly sessionScope = inject(SessionScope);
  private readonly stateRouter = inject(StateRouter);
  private readonly translations = inject(Translations);

  private readonly signedIn = sessionSignal<SessionUser | undefined>(undefined);

  /** For showing who one is; whether the session still holds is told by `isLoggedIn`. */
  readonly user = this.signedIn.asReadonly();

  constructor() {
    this.sessionEvents.on('auth-logoutRequired').subscribe(({ request }) => {
      // A late 401 of a session that has ended since must not end the next one.
      const token = this.getAuthToken();
      if (token && token === request.headers.get(SESSION_HEADER) && request.context.get(WITH_SESSION)) {
        void this.stateRouter.go('vontrelLogout', {});
      }
    });

    // Another window of this browser signed somebody else in. What this one shows is no longer theirs to see.
    window.addEventListener('storage', () => {
      const shown = this.user();
      if (shown && (readCachedUser()?.id ?? shown.id) !== shown.id) {
        location.reload();
      }
    });
  }

  currentUser(): SessionUser | undefined {
    const user = readCachedUser();
    const token = user?.authToken?.[0];
    return token && checkIfTokenNotExpire(getTokenExpireTime(token)) ? user : undefined;
  }

  isLoggedIn(): boolean {
    return this.currentUser() !== undefined;
  }

  getAuthToken(): string | null {
    return localStorage.getItem(STORED_TOKEN);
  }

  /** Takes up the session that this browser still holds from an earlier visit. */
  restore(): void {
    const user = this.currentUser();
    if (user) {
      this.begin(user);
    }
  }

  /** Rejects with a `RequestFailure`; nothing of a refused login is kept. */
  async logIn({ username, password, cluster }: Credentials): Promise<void> {
    const user = await this.requestLogin({ username, password, cluster: cluster || DEFAULT_CLUSTER });

    keepCachedUser(user);
    localStorage.setItem(STORED_TOKEN, user.authToken.join(','));
    if (user.language?.value) {
      keepUserMetadata(user.metadata);
      // Without its texts the former language stays, and the session begins all the same.
      await this.translations.use(user.language.value);
    }
    if (user.is_first_time_login) {
      keepTargetState(onboarding);
    }
    if (user.withCluster === 'NO' && user.cluster) {
      this.localStorageSrv.setClusterInfo(user.cluster);
    }
    this.clusterSrv.setDefaultCluster(user.defaultCluster.shortname);
    this.begin(user);
  }

  async logOut(): Promise<void> {
    this.endSession();
    await this.stateRouter.go('vontrelHome', { home: 'login' }, { replaceUrl: true });
  }

  /**
   * Leaves nothing of a session behind that its next user could see, in memory or in the browser. The
   * service is told, but not waited for: the session ends here whatever it answers.
   */
  endSession(): void {
    const token = this.getAuthToken();
    const rememberedName = localStorage.getItem(REMEMBERED_NAME);
    this.sessionScope.end();
    sessionStorage.clear();
    localStorage.clear();
    if (rememberedName) {
      localStorage.setItem(REMEMBERED_NAME, rememberedName);
    }
    if (token) {
      const context = new HttpContext().set(WITH_SESSION, false);
      const headers = { [SESSION_HEADER]: token };
      this.http
        .post(`${this.settings.VN_API_URL}logout`, {}, { context, headers })
        .subscribe({ error: () => undefined });
    }
  }

  /** The user has seen the changed privacy policy. */
  removeConsentInfo(): void {
    const user = readCachedUser();
    if (user) {
      delete user.show_consent_info;
      keepCachedUser(user);
      this.signedIn.set(user);
    }
  }

  private begin(user: SessionUser): void {
    this.signedIn.set(user);
    // Visitors see their first page without these two.
    this.injector.get(SupportChat).boot(user);
    this.injector.get(SessionMonitorSrv).start();
    countVisit(user, this.settings.MAIN_WEB_HOST);
  }

  private async requestLogin(form: Credentials): Promise<SessionUser> {
    const context = new HttpContext().set(WITH_SESSION, false);
    const request = this.http.post(`${this.settings.VN_API_URL}login-mobile`, form, { context });
    // A login that breaks may still bring words of its own.
    const told = request.pipe(
      catchError((failure: HttpErrorResponse) => (isRefusal(failure.error) ? of(failure.error) : of(null))),
    );
    return strict(told, this.translations.get('LOGIN_PAGE.GENERIC_ERROR'));
  }
}
