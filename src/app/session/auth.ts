import { Injectable, inject } from '@angular/core';

import type { SessionUser } from '../../contract/session';
import { ENVIRONMENT_GLOBALS } from '../startup/environment-globals';
import { Translations } from '../startup/translations';
import { countVisit } from './analytics';
import { keepCachedUser, readCachedUser } from './cached-user';
import { ClusterSrv, DEFAULT_CLUSTER } from './cluster-srv';
import type { RequestFailure } from './failure-styles';
import { keepUserMetadata } from './introductions';
import { LocalStorageSrv } from './local-storage-srv';
import { Credentials, LEAVES_SIGN_ON, SignedOn } from './login-srv';
import { DEVICE_ID, PUSHES_OFFERED, endPushes } from './pushes';
import { SessionEvents } from './session-events';
import { SessionScope, WritingScope, sessionSignal } from './session-scope';
import { SessionSrv } from './session-srv';
import { STORED_TOKEN, checkIfTokenNotExpire, getTokenExpireTime } from './session-token';
import { StateRouter } from './state-router';
import { TargetState, keepTargetState, takeTargetState } from './target-state';

/** The user name that the phone's login form remembers. */
export const REMEMBERED_NAME = 'loginUsername';

/** In local storage, for every window: the last session was not signed out. */
const RAN_OUT = 'sessionRanOut';

const onboarding: TargetState = { state: { name: 'onboardingVONTREL' }, toParams: {} };

/** Who is signed in, and the roads into a session and out of it. */
@Injectable({ providedIn: 'root' })
export class Auth {
  private readonly settings = inject(ENVIRONMENT_GLOBALS);
  private readonly sessionEvents = inject(SessionEvents);
  private readonly clusterSrv = inject(ClusterSrv);
  private readonly localStorageSrv = inject(LocalStorageSrv);
  private readonly sessionScope = inject(SessionScope);
  private readonly sessionSrv = inject(SessionSrv);
  private readonly stateRouter = inject(StateRouter);
  private readonly translations = inject(Translations);
  private readonly writingScope = inject(WritingScope);

  private readonly signedIn = sessionSignal<SessionUser | undefined>(undefined);

  /** For showing who one is; whether the session still holds is told by `isLoggedIn`. */
  readonly user = this.signedIn.asReadonly();

  constructor() {
    this.sessionEvents.on('auth-logoutRequired').subscribe(({ token }) => {
      // A late 401 of a session that has ended since must not end the next one.
      if (token && token === this.getAuthToken()) {
        void this.runOut();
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

  /** Takes up the session that this browser holds, from an earlier visit or from another window. */
  restore(): void {
    const user = this.currentUser();
    if (user) {
      this.begin(user);
    }
  }

  /** The last session has ended by itself: nobody has signed out. */
  hasRunOut(): boolean {
    return localStorage.getItem(RAN_OUT) !== null;
  }

  /** The session ends by itself: what the user has written waits for them. */
  async runOut(): Promise<void> {
    localStorage.setItem(RAN_OUT, 'true');
    await this.stateRouter.go('vontrelLogout', {});
  }

  /**
   * Rejects with a `RequestFailure`; nothing of a refused login is kept. An answer that comes when `left` has
   * ended is none: false. Neither then nor when somebody else has signed in meanwhile does it take anything over.
   */
  async logIn(who: Credentials | SignedOn, left?: AbortSignal): Promise<boolean> {
    const before = readCachedUser()?.id;
    try {
      const user = await this.sessionSrv.begin({ ...who, cluster: who.cluster || DEFAULT_CLUSTER });
      const present = readCachedUser()?.id;
      if (!left?.aborted && (present === before || present === user.id)) {
        await this.takeUp(user);
        return true;
      }
      void this.sessionSrv.end(user.authToken.join(','), this.settings.IS_PHONE_BUILD ? user.id : undefined);
      throw { error: this.translations.get('LOGIN_PAGE.SOMEBODY_ELSE') } satisfies RequestFailure;
    } catch (failure) {
      if (left?.aborted) {
        return false;
      }
      throw failure;
    }
  }

  async logOut(): Promise<void> {
    this.endSession(this.hasRunOut());
    await this.stateRouter.go('vontrelHome', { home: 'login' }, { replaceUrl: true });
  }

  /** Its time was over, or another window signed out: what it left here must not meet the next user. */
  endLostSession(): void {
    const hasRunOut = this.hasRunOut() || readCachedUser() !== undefined;
    const hasLeftWords = !this.writingScope.isEmpty() && !hasRunOut;
    if (this.user() || this.getAuthToken() || hasLeftWords) {
      this.endSession(hasRunOut);
    } else {
      // The last window may have been closed while its user signed out.
      void endPushes();
    }
  }

  /** The user has seen the changed privacy policy. */
  removeConsentInfo(): void {
    this.change({ show_consent_info: undefined });
  }

  /** Whoever signed in meanwhile keeps their own. */
  changePicture(userId: number, image: string): void {
    if (readCachedUser()?.id === userId) {
      this.change({ image });
    }
  }

  /** Here at once, in other windows when they start again. */
  private change(changes: Partial<SessionUser>): void {
    const before = readCachedUser();
    if (before) {
      const user = { ...before, ...changes };
      keepCachedUser(user);
      this.signedIn.set(user);
    }
  }

  private async takeUp(user: SessionUser): Promise<void> {
    if (this.getAuthToken()) {
      this.replaceSession();
    }
    localStorage.removeItem(RAN_OUT);
    keepCachedUser(user);
    localStorage.setItem(STORED_TOKEN, user.authToken.join(','));
    if (user.language?.value) {
      keepUserMetadata(user.metadata ?? {});
      // Without its texts the former language stays, and the session begins all the same.
      await this.translations.use(user.language.value);
    }
    if (user.withCluster === 'NO' && user.cluster) {
      this.localStorageSrv.setClusterInfo(user.cluster);
    }
    this.clusterSrv.setDefaultCluster(user.defaultCluster?.shortname ?? DEFAULT_CLUSTER);
    // It stands among the words of whoever was here before, which go now.
    const target = Number(user.is_first_time_login) ? onboarding : takeTargetState();
    this.begin(user);
    if (target) {
      keepTargetState(target);
    }
  }

  private begin(user: SessionUser): void {
    this.writingScope.begin(user.id);
    this.signedIn.set(user);
    countVisit(user, this.settings.MAIN_WEB_HOST);
  }

  /** Leaves nothing of a session behind that its next user could see, in memory or in the browser. */
  private endSession(hasRunOut: boolean): void {
    this.forgetSession(!hasRunOut);
    if (hasRunOut) {
      localStorage.setItem(RAN_OUT, 'true');
    } else {
      this.writingScope.end();
    }
  }

  /** Somebody signs in where another window holds a session. The brand of the login page stays. */
  private replaceSession(): void {
    const cluster = this.localStorageSrv.cluster();
    this.forgetSession();
    if (cluster) {
      this.localStorageSrv.setClusterInfo(cluster);
    }
  }

  private forgetSession(signsOut = false): void {
    const token = this.getAuthToken();
    if (token) {
      void this.sessionSrv.end(token, readCachedUser()?.id ?? null, signsOut);
    }
    const lasting = [
      REMEMBERED_NAME,
      LEAVES_SIGN_ON,
      PUSHES_OFFERED,
      ...(this.settings.IS_PHONE_BUILD ? [DEVICE_ID] : []),
    ];
    const kept = lasting.map((key) => [key, localStorage.getItem(key)] as const);
    this.sessionScope.end();
    localStorage.clear();
    kept.forEach(([key, value]) => value && localStorage.setItem(key, value));
    void endPushes();
  }
}
