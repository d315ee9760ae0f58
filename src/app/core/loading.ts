import { DestroyRef, Injector, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { filter, firstValueFrom } from 'rxjs';

import { RequestFailure, isBug, shownFailure } from '../session/failure-styles';
import { Translations } from '../startup/translations';
import { FailedChanges } from './failed-changes';

/** Sends a request to the service. Once `abortSignal` is aborted, the function must not change anything. */
type SendRequest<Answer> = (abortSignal: AbortSignal) => Promise<Answer>;

/**
 * A request with its state, which can be repeated. Only the answer to the latest request counts; a late answer to an
 * earlier one is dropped. The last answer stays until the next one arrives.
 */
export class Loading<Answer> {
  private readonly failedChanges = inject(FailedChanges);
  private readonly injector = inject(Injector);
  private readonly translations = inject(Translations);
  private readonly lastAnswer = signal<Answer | undefined>(undefined);
  private readonly lastFailure = signal<RequestFailure | undefined>(undefined);
  private readonly waiting = signal(false);
  private question?: SendRequest<Answer>;
  private asked?: AbortController;

  readonly answer = this.lastAnswer.asReadonly();
  readonly failure = this.lastFailure.asReadonly();
  readonly underWay = this.waiting.asReadonly();

  constructor() {
    // Abort the request of a destroyed component. Otherwise, its late answer could still change a store that other
    // components use.
    inject(DestroyRef).onDestroy(() => this.drop());
  }

  /**
   * Loads the answer again whenever a change has failed, until the calling component is destroyed. Use it for what a
   * page shows, if others can change that. `renew` replaces the request.
   */
  reloadAfterFailedChange(renew: () => unknown = () => this.retry(true)): this {
    this.failedChanges.heard
      .pipe(
        filter(() => this.underWay() || !!this.failure() || this.answer() !== undefined),
        filter(() => !this.failure()?.isGone),
        takeUntilDestroyed(),
      )
      .subscribe(renew);
    return this;
  }

  /** With `isQuiet`, an existing answer stays as it is if the service doesn't respond. */
  async ask(send: SendRequest<Answer>, isQuiet = false): Promise<void> {
    const mayStay = isQuiet && this.answer() !== undefined && !this.failure();
    this.drop();
    this.question = send;
    this.waiting.set(true);
    const { signal: abortSignal } = (this.asked = new AbortController());
    try {
      const answer = await send(abortSignal);
      if (!abortSignal.aborted) {
        this.lastAnswer.set(answer);
      }
    } catch (failure) {
      const shown = shownFailure(failure, this.translations);
      if (!abortSignal.aborted && !(mayStay && shown.unanswered)) {
        this.lastFailure.set(shown);
        if (shown.isGone) {
          // Lists still show what the user has just opened.
          this.failedChanges.tell();
        }
      }
      if (isBug(failure)) {
        throw failure;
      }
    } finally {
      if (!abortSignal.aborted) {
        this.waiting.set(false);
      }
    }
  }

  /** Waits until no request is running: it has succeeded, failed or been dropped. */
  async settled(): Promise<void> {
    if (this.underWay()) {
      const underWay = toObservable(this.underWay, { injector: this.injector });
      await firstValueFrom(underWay.pipe(filter((isUnderWay) => !isUnderWay)), { defaultValue: false });
    }
  }

  /** Ignores the answer to a running request, and clears the last failure. */
  drop(): void {
    this.asked?.abort();
    this.waiting.set(false);
    this.lastFailure.set(undefined);
  }

  /** Does the same as `drop`, and removes the last answer. */
  clear(): void {
    this.drop();
    this.lastAnswer.set(undefined);
  }

  /** Repeats the last request. For `isQuiet` see `ask`. */
  async retry(isQuiet = false): Promise<void> {
    if (this.question) {
      await this.ask(this.question, isQuiet);
    }
  }
}
