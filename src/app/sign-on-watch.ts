import { HttpErrorResponse } from '@angular/common/http';
import { DOCUMENT, Injectable, inject } from '@angular/core';
import { filter, firstValueFrom, fromEvent, merge } from 'rxjs';

import { Auth } from './session/auth';
import { isRefusal } from './session/failure-styles';
import { LEAVES_SIGN_ON } from './session/login-srv';
import { refusalIn } from './session/refusal-in-text';
import { SignOnSrv, SignedOnPerson } from './session/sign-on-srv';
import { StateRouter } from './session/state-router';
import { needsSession } from './session/states';
import { PURCHASE } from './session/target-state';
import { Translations } from './startup/translations';
import { DialogBoxService } from './ui/dialogs/dialog-box-service';
import { noticedSending } from './ui/dialogs/noticed-sending';

const SECOND = 1000;
const MINUTE = 60 * SECOND;

/** After each failure of the sign-on. After the last one it is asked no more. */
const PAUSES = [5 * SECOND, 20 * SECOND, MINUTE, 5 * MINUTE];

/**
 * In session storage, which is emptied for the next user: whom the sign-on knew when this page started anew. Where the
 * same user comes of it again, another start would not help.
 */
const CONFUSED_BY = 'confusedBy';

/**
 * Keeps the session in line with whom the single sign-on knows in this browser. Nobody ever waits for it: a visitor
 * has the login page meanwhile, and whoever is signed in works on.
 */
@Injectable({ providedIn: 'root' })
export class SignOnWatch {
  private readonly auth = inject(Auth);
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly document = inject(DOCUMENT);
  private readonly signOnSrv = inject(SignOnSrv);
  private readonly stateRouter = inject(StateRouter);
  private readonly translations = inject(Translations);
  /** Fails in the same words as the login form. */
  private readonly takingIn = noticedSending();

  private isAttached = false;
  private isAsking = false;
  private failures = 0;
  private askedAt = 0;
  private tookInAt = 0;

  /** Signing on and out happens in other products: the user comes back from there, or has both in sight. */
  start(): void {
    this.stateRouter.reached.subscribe(() => this.look(5 * MINUTE));
    this.document.addEventListener('visibilitychange', () => this.document.hidden || this.look(0));
    void this.ask();
  }

  /** A visitor may have signed on just now. */
  private look(pause: number): void {
    const isDue = !this.auth.user() || Date.now() - this.askedAt >= pause;
    if (isDue && this.concernsPage() && !this.isAsking && this.failures === 0) {
      void this.ask();
    }
  }

  /** Who reads or writes on another public page is left alone. */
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
      // The first page may still be on its way.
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
      // Somebody has signed in or out meanwhile.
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
    } else if (String(person.id) !== String(user.id) && person.uid !== user.uid) {
      await this.startAnew(person);
    }
  }

  private async startAnew({ uid }: SignedOnPerson): Promise<void> {
    if (sessionStorage.getItem(CONFUSED_BY) === uid) {
      return;
    }
    sessionStorage.setItem(CONFUSED_BY, uid);
    // What was shown is not for the eyes of whoever sits here now.
    const isLeft = firstValueFrom(this.stateRouter.reached.pipe(filter(() => this.isLoginPage())));
    await this.auth.runOut();
    await isLeft;
    await this.dialogBoxService.showError(this.translations.get('MISC.CONFUSED'));
    location.reload();
    // The next page asks, not this one.
    await new Promise(() => undefined);
  }

  /**
   * Once in a while only: where the service refuses the person, or ends the session at once, the login page stays. So
   * it does for whoever has signed out or has begun to type.
   */
  private async takeIn(person: SignedOnPerson): Promise<void> {
    const isRepeated = Date.now() - this.tookInAt < 10 * MINUTE;
    if (!isRepeated && !localStorage.getItem(LEAVES_SIGN_ON) && !this.isTyping()) {
      await this.takingIn.run(async () => {
        if (await this.logIn(person)) {
          await this.stateRouter.resume(sessionStorage.getItem(PURCHASE));
        }
      });
    }
  }

  /** False for whoever goes their own way meanwhile: to another page, or by the form. */
  private async logIn(person: SignedOnPerson): Promise<boolean> {
    const left = new AbortController();
    const ownWays = merge(
      fromEvent(this.document, 'input'),
      fromEvent(this.document, 'submit'),
      this.stateRouter.reached,
    ).subscribe(() => left.abort());
    const cluster: string | undefined = this.stateRouter.route.queryParams['cluster'];
    try {
      // One window after the other: the next one finds the session that this one has begun.
      return await navigator.locks.request(
        'sign-on',
        async () =>
          !left.signal.aborted &&
          (this.auth.isLoggedIn() || this.auth.logIn({ ...person, cluster }, left.signal)),
      );
    } finally {
      ownWays.unsubscribe();
      this.tookInAt = left.signal.aborted ? 0 : Date.now();
    }
  }

  /** What the browser has filled in by itself counts for nothing. */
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
      // What was asked for as text is refused as text.
      const told = isRefusal(failure.error) ? failure.error : refusalIn(String(failure.error));
      void this.dialogBoxService.showError(told?.error ?? this.translations.get('MISC.UNEXPECTED'));
    } else if (this.failures < PAUSES.length) {
      setTimeout(() => void this.ask(), PAUSES[this.failures]);
    }
    this.failures += 1;
  }
}
