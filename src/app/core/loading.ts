import { DestroyRef, inject, signal } from '@angular/core';

import { RequestFailure, shownFailure } from '../session/failure-styles';
import { SessionScope } from '../session/session-scope';
import { Translations } from '../startup/translations';

/** `left` is aborted once nobody waits for the answer any more: it must change nothing then. */
type Question<Answer> = (left: AbortSignal) => Promise<Answer>;

/**
 * What a screen asks the service, again and again perhaps. The newest question wins: a late answer to an
 * earlier one is dropped here, not in each screen. The last answer stays until the next one has come, or
 * until the session ends.
 */
export class Loading<Answer> {
  private readonly translations = inject(Translations);
  private readonly lastAnswer = signal<Answer | undefined>(undefined);
  private readonly lastFailure = signal<RequestFailure | undefined>(undefined);
  private readonly waiting = signal(false);
  private question?: Question<Answer>;
  private asked?: AbortController;

  readonly answer = this.lastAnswer.asReadonly();
  readonly failure = this.lastFailure.asReadonly();
  readonly underWay = this.waiting.asReadonly();

  constructor() {
    // An answer that nobody can see any more must not reach a store either.
    const leave = inject(SessionScope).join(() => this.clear());
    inject(DestroyRef).onDestroy(() => {
      leave();
      this.drop();
    });
  }

  async ask(question: Question<Answer>): Promise<void> {
    this.drop();
    this.question = question;
    this.waiting.set(true);
    const { signal: left } = (this.asked = new AbortController());
    try {
      const answer = await question(left);
      if (!left.aborted) {
        this.lastAnswer.set(answer);
      }
    } catch (failure) {
      const told = shownFailure(failure, this.translations.get('NOTIFICATIONS.ON_ERROR'));
      if (!left.aborted) {
        this.lastFailure.set(told);
      }
      if (told !== failure) {
        throw failure;
      }
    } finally {
      if (!left.aborted) {
        this.waiting.set(false);
      }
    }
  }

  /** Nobody waits any more: whatever comes now changes nothing. */
  drop(): void {
    this.asked?.abort();
    this.waiting.set(false);
    this.lastFailure.set(undefined);
  }

  /** Forgets the last answer as well. */
  clear(): void {
    this.drop();
    this.lastAnswer.set(undefined);
  }

  /** Asks the last question again. */
  async retry(): Promise<void> {
    if (this.question) {
      await this.ask(this.question);
    }
  }
}
