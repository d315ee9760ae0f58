import { Location } from '@angular/common';
import { Injectable, inject, signal } from '@angular/core';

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
import { PageOwner, lastWriter } from './page-owner';
import { DEVICE_ID, PUSHES_OFFERED, endPushes } from './pushes';
import { SessionEvents } from './session-events';
import { SessionSrv } from './session-srv';
import { STORED_TOKEN, checkIfTokenNotExpire, getTokenExpireTime } from './session-token';
import { StateRouter } from './state-router';
import { TARGET, forgetTargetOfOthers, forgetTargetState, keepTargetState } from './target-state';
import { UNFINISHED_PAYMENTS } from './unfinished-payments';

/** Local storage key of the user name that the phone's login form fills in. */
export const REMEMBERED_NAME = 'loginUsername';

/**
 * Local storage key of the ids of sent drafts. They outlive the session, since each window keeps its copy of a draft when
 * the session expires.
 */
export const SENT_DRAFTS = 'sentDrafts';

/** Local storage key, shared by all windows. Set if the last session ended without the user signing out. */
const RAN_OUT = 'sessionRanOut';

/**
 * Local storage key. Other applications of this host set it to "yes", so that the user's own brand becomes the default
 * one at the next start.
 */
const OWN_CLUSTER = 'defaultClusterFromPublic';

/** Milliseconds that signing out waits for running requests, before a new page replaces this one. */
const LONGEST_WAIT = 3000;

/** Signs users in and out, and knows who is signed in. */
@Injectable({ providedIn: 'root' })
export class Auth {
  private readonly settings = inject(ENVIRONMENT_GLOBALS);
  private readonly sessionEvents = inject(SessionEvents);
  private readonly clusterSrv = inject(ClusterSrv);
  private readonly localStorageSrv = inject(LocalStorageSrv);
  private readonly location = inject(Location);
  private readonly pageOwner = inject(PageOwner);
  private readonly sessionSrv = inject(SessionSrv);
  private readonly stateRouter = inject(StateRouter);
  private readonly translations = inject(Translations);

  private readonly signedIn = signal<SessionUser | undefined>(undefined);

  /**
   * The signed-in user, for display only: stays set when the session expires. Use `isLoggedIn` to check the session.
   */
  readonly user = this.signedIn.asReadonly();

  constructor() {
    this.sessionEvents.on('auth-logoutRequired').subscribe(({ token }) => {
      // Ignore a late 401 response that belongs to an earlier session.
      if (token && token === this.getAuthToken()) {
        void this.runOut();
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

  /** Resumes the session that an earlier visit or another window has stored in this browser. */
  restore(): void {
    const user = this.currentUser();
    if (!user) {
      return;
    }
    this.begin(user);
    if (localStorage.getItem(OWN_CLUSTER) === 'yes') {
      this.setDefaultCluster(user);
      localStorage.removeItem(OWN_CLUSTER);
    }
  }

  /** Whether the last session ended without the user signing out, such as by expiring. */
  hasRunOut(): boolean {
    return localStorage.getItem(RAN_OUT) !== null;
  }

  /** Whether the last user has signed out, here or in another window. */
  hasSignedOut(): boolean {
    return !this.hasRunOut() && readCachedUser() === undefined;
  }

  /** Ends the session without signing out. Unsent texts are kept until the same user signs in again. */
  async runOut(): Promise<void> {
    localStorage.setItem(RAN_OUT, 'true');
    await this.stateRouter.go('vontrelLogout', {});
  }

  /**
   * Signs in. Rejects with a `RequestFailure`, and stores nothing in that case.
   *
   * The new session is discarded if `abortSignal` was aborted before the response arrived (returns false), or if
   * another window has signed in a different user meanwhile (rejects).
   */
  async logIn(who: Credentials | SignedOn, abortSignal?: AbortSignal): Promise<boolean> {
    const previousId = readCachedUser()?.id;
    try {
      const user = await this.sessionSrv.begin({ ...who, cluster: who.cluster || DEFAULT_CLUSTER });
      const currentId = readCachedUser()?.id;
      if (!abortSignal?.aborted && (currentId === previousId || currentId === user.id)) {
        await this.takeUp(user);
        return true;
      }
      void this.sessionSrv.end(user.authToken.join(','), this.settings.IS_PHONE_BUILD ? user.id : undefined);
      throw { error: this.translations.get('LOGIN_PAGE.SOMEBODY_ELSE') } satisfies RequestFailure;
    } catch (failure) {
      if (abortSignal?.aborted) {
        return false;
      }
      throw failure;
    }
  }

  /** Ends the session. Continues to the login page: in this page if the session has run out, or else in a new one. */
  async logOut(): Promise<void> {
    const hasRunOut = this.hasRunOut();
    const end = this.endSession(hasRunOut);
    if (hasRunOut) {
      await this.stateRouter.go('vontrelHome', { home: 'login' }, { replaceUrl: true });
      return;
    }
    const login = String(this.stateRouter.address('vontrelHome', { home: 'login' }));
    // If the page reloads while it waits, its former URL would sign out whoever has signed in meanwhile.
    this.location.replaceState(login);
    const limit = new Promise((resolve) => setTimeout(resolve, LONGEST_WAIT));
    await Promise.race([limit, Promise.all([end, this.pageOwner.settled()])]);
    this.pageOwner.startOver(this.location.prepareExternalUrl(login));
  }

  /**
   * Cleans up after a session that has expired or that another window has ended: the next user must not find its data.
   */
  endLostSession(): void {
    const hasRunOut = !this.hasSignedOut();
    const hasUnsentTexts = lastWriter() !== undefined && !hasRunOut;
    if (this.user() || this.getAuthToken() || hasUnsentTexts) {
      void this.endSession(hasRunOut);
    } else {
      // The last window may have been closed while signing out, with push messages still registered.
      void endPushes();
    }
  }

  /**
   * Removes `show_consent_info` from the stored user, so that the notice of a changed privacy policy doesn't open
   * again.
   */
  removeConsentInfo(): void {
    this.change({ show_consent_info: undefined });
  }

  changePicture(image: string): void {
    this.change({ image });
  }

  /** Updates the user in this window and in local storage. Other windows read it when they are reloaded. */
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
    keepCachedUser(user);
    localStorage.setItem(STORED_TOKEN, user.authToken.join(','));
    if (user.language?.value) {
      keepUserMetadata(user.metadata ?? {});
      // If the translations fail to load, the current language stays and signing in continues.
      await this.translations.use(user.language.value);
    }
    if (user.withCluster === 'NO' && user.cluster) {
      this.localStorageSrv.setClusterInfo(user.cluster);
    }
    this.setDefaultCluster(user);
    this.begin(user);
    if (user.is_first_time_login) {
      const url = 'onboarding/vontrel/#/create-organization';
      keepTargetState({ state: { name: 'onboardingVONTREL', url }, toParams: {} });
    }
  }

  private setDefaultCluster({ defaultCluster }: SessionUser): void {
    this.clusterSrv.setDefaultCluster(defaultCluster?.shortname ?? DEFAULT_CLUSTER);
  }

  private begin(user: SessionUser): void {
    localStorage.removeItem(RAN_OUT);
    this.pageOwner.begin(user.id);
    forgetTargetOfOthers(user.id);
    this.signedIn.set(user);
    countVisit(user, this.settings.MAIN_WEB_HOST);
  }

  /** Removes what the browser has stored for the user. Resolves when the service knows, or couldn't be told. */
  private endSession(hasRunOut: boolean): Promise<void> {
    if (hasRunOut) {
      localStorage.setItem(RAN_OUT, 'true');
    } else {
      this.pageOwner.leave();
      forgetTargetState();
    }
    return this.forgetSession(!hasRunOut);
  }

  /** Ends the previous session in this browser before a new one begins. Keeps the brand of the login page. */
  private replaceSession(): void {
    const cluster = this.localStorageSrv.cluster();
    void this.forgetSession();
    if (cluster) {
      this.localStorageSrv.setClusterInfo(cluster);
    }
  }

  private async forgetSession(signsOut = false): Promise<void> {
    const token = this.getAuthToken();
    const end = token && this.sessionSrv.end(token, readCachedUser()?.id ?? null, signsOut);
    const keptKeys: readonly string[] = [
      REMEMBERED_NAME,
      LEAVES_SIGN_ON,
      PUSHES_OFFERED,
      UNFINISHED_PAYMENTS,
      SENT_DRAFTS,
      TARGET,
      ...(signsOut ? [] : [RAN_OUT]),
      ...(this.settings.IS_PHONE_BUILD ? [DEVICE_ID] : []),
    ];
    this.signedIn.set(undefined);
    this.localStorageSrv.forget();
    this.sessionEvents.broadcast('ended');
    // Don't clear everything and restore the rest: another window that does the same at that moment would miss it.
    Array.from(localStorage, (_, index) => localStorage.key(index) ?? '')
      .filter((key) => !keptKeys.includes(key))
      .forEach((key) => localStorage.removeItem(key));
    void endPushes();
    await end;
  }
}
