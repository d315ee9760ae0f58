import { HttpErrorResponse } from '@angular/common/http';
import { DOCUMENT, Injectable, inject } from '@angular/core';
import { filter, firstValueFrom, fromEvent, merge } from 'rxjs';

import { Auth } from './session/auth';
import { isRefusal } from './session/failure-styles';
import { LEAVES_SIGN_ON } from './session/login-srv';
import { PageOwner } from './session/page-owner';
import { refusalIn } from './session/refusal-in-text';
import { SignOnSrv, SignedOnPerson } from './session/sign-on-srv';
import { StateRouter } from './session/state-router';
import { needsSession } from './session/states';
import { purchaseToContinue } from './session/unfinished-payments';
import { Translations } from './startup/translations';
import { DialogBoxService } from './ui/dialogs/dialog-box-service';
import { noticedSending } from './ui/dialogs/noticed-sending';

const SECOND = 1000;
const MINUTE = 60 * SECOND;

/**
 * Milliseconds until the next request, after one, two, three and four failed requests in a row. After the fifth, no
 * more requests are sent.
 */
const PAUSES = [5 * SECOND, 20 * SECOND, MINUTE, 5 * MINUTE];

/**
 * Session storage key of the account that the single sign-on reported while a different user was signed in here. That
 * ends the session, but only once: if the same user signs in again, they stay signed in.
 */
const CONFUSED_BY = 'confusedBy';

/**
 * Keeps the session in line with the single sign-on, which other products share. Its requests run in the background: a
 * visitor can use the login page, and a signed-in user can go on working.
 */
@Injectable({ providedIn: 'root' })
export class SignOnWatch {
  private readonly auth = inject(Auth);
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly document = inject(DOCUMENT);
  private readonly pageOwner = inject(PageOwner);
  private readonly signOnSrv = inject(SignOnSrv);
  private readonly stateRouter = inject(StateRouter);
  private readonly translations = inject(Translations);
  /** Runs the automatic login, and shows the same error messages as the login form. */
  private readonly takingIn = noticedSending();

  private isAttached = false;
  private isAsking = false;
  private failures = 0;
  private askedAt = 0;
  private tookInAt = 0;

  /**
   * Users sign on and off in other products. So check after each navigation, and when this window becomes visible
   * again.
   */
  start(): void {
    this.stateRouter.reached.subscribe(() => this.look(5 * MINUTE));
    this.document.addEventListener('visibilitychange', () => this.document.hidden || this.look(0));
    void this.ask();
  }

  /**
   * Asks the single sign-on who is logged in, unless that was done less than `pause` milliseconds ago. For visitors it
   * always asks, since they may have signed on just now.
   */
  private look(pause: number): void {
    const isDue = !this.auth.user() || Date.now() - this.askedAt >= pause;
    if (isDue && this.concernsPage() && !this.isAsking && this.failures === 0) {
      void this.ask();
    }
  }

  /**
   * Whether a change of the sign-on matters on the current page. Users of public pages other than the login are not
   * disturbed.
   */
  private concernsPage(): boolean {
    const { current } = this.stateRouter;
    return current !== undefined && (this.auth.user() ? needsSession(current) : this.isLoginPage());
  }

  private isLoginPage(): boolean {
    return this.stateRouter.route.params['home'] === 'login';
  }

  private async ask(): Promise<void> {
    this.isAsking = true;
    this.askedAt = Date.now();
    const session = this.auth.getAuthToken();
    let isSameSession = true;
    try {
      const answer = await this.answer();
      // At startup, wait until the first page has opened.
      if (!this.stateRouter.current) {
        await firstValueFrom(this.stateRouter.reached);
      }
      isSameSession = session === this.auth.getAuthToken();
      if (answer && isSameSession && this.concernsPage()) {
        await (answer.person ? this.follow(answer.person) : this.followNobody());
      }
    } finally {
      this.isAsking = false;
    }
    if (!isSameSession) {
      // The user has logged in or out during the request, so its response is outdated. Ask again.
      this.look(0);
    }
  }

  private async answer(): Promise<{ person?: SignedOnPerson } | undefined> {
    try {
      if (!this.isAttached) {
        await this.signOnSrv.attach();
        this.isAttached = true;
      }
      const person = await this.signOnSrv.getUserinfo();
      this.failures = 0;
      return { person };
    } catch (failure) {
      this.isAttached = false;
      this.askLater(failure);
      return undefined;
    }
  }

  private async follow(person: SignedOnPerson): Promise<void> {
    const user = this.auth.user();
    if (!user) {
      await this.takeIn(person);
    } else if (person.id !== user.id && person.uid !== user.uid) {
      await this.startAnew(person);
    }
  }

  private async startAnew({ uid }: SignedOnPerson): Promise<void> {
    if (sessionStorage.getItem(CONFUSED_BY) === uid) {
      return;
    }
    sessionStorage.setItem(CONFUSED_BY, uid);
    // Open the login page before showing the message: somebody else may be in front of the screen now, who must not see
    // the content of the previous page.
    const loginPageReached = firstValueFrom(this.stateRouter.reached.pipe(filter(() => this.isLoginPage())));
    await this.auth.runOut();
    await loginPageReached;
    await this.dialogBoxService.showError(this.translations.get('MISC.CONFUSED'));
    this.pageOwner.reload();
    // Wait for the reload, so that this page sends no more requests.
    await new Promise(() => undefined);
  }

  /**
   * Logs in the person whom the single sign-on reports, unless the user has logged out or is typing. Tries this only
   * once in ten minutes: otherwise, a session that ends at once would be renewed endlessly.
   */
  private async takeIn(person: SignedOnPerson): Promise<void> {
    const isRepeated = Date.now() - this.tookInAt < 10 * MINUTE;
    if (!isRepeated && !localStorage.getItem(LEAVES_SIGN_ON) && !this.isTyping()) {
      await this.takingIn.run(async () => {
        if (await this.logIn(person)) {
          await this.stateRouter.resume(purchaseToContinue(this.auth.user()?.id));
        }
      });
    }
  }

  /**
   * Returns true once the user is logged in, and false if they have opened another page or used the login form in the
   * meantime. Rejects if the login fails.
   */
  private async logIn(person: SignedOnPerson): Promise<boolean> {
    const left = new AbortController();
    const userActions = merge(
      fromEvent(this.document, 'input'),
      fromEvent(this.document, 'submit'),
      this.stateRouter.reached,
    ).subscribe(() => left.abort());
    const cluster: string | undefined = this.stateRouter.route.queryParams['cluster'];
    try {
      // Browser windows sign on one after another, so that each finds the session that an earlier one has started.
      return await navigator.locks.request(
        'sign-on',
        async () =>
          !left.signal.aborted &&
          (this.auth.isLoggedIn() || this.auth.logIn({ ...person, cluster }, left.signal)),
      );
    } finally {
      userActions.unsubscribe();
      this.tookInAt = left.signal.aborted ? 0 : Date.now();
    }
  }

  /** Whether the user has typed into a form. Fields that the browser has filled in by itself don't count. */
  private isTyping(): boolean {
    const fields = [...this.document.querySelectorAll<HTMLInputElement>('form input')];
    return fields.some((field) => field.value && !field.matches(':autofill'));
  }

  private async followNobody(): Promise<void> {
    this.tookInAt = 0;
    localStorage.removeItem(LEAVES_SIGN_ON);
    if (this.auth.user()) {
      await this.auth.runOut();
    }
  }

  private askLater(failure: unknown): void {
    if (failure instanceof HttpErrorResponse && failure.status === 400) {
      this.failures = PAUSES.length;
      // If the failed request was `attach`, which expects text, its error message arrives as text as well.
      const refusal = isRefusal(failure.error) ? failure.error : refusalIn(String(failure.error));
      void this.dialogBoxService.showError(refusal?.error ?? this.translations.get('MISC.UNEXPECTED'));
    } else if (this.failures < PAUSES.length) {
      setTimeout(() => void this.ask(), PAUSES[this.failures]);
    }
    this.failures += 1;
  }
}
