import { signal } from '@angular/core';

import { RequestFailure, isRefusal } from '../session/failure-styles';

/**
 * What a screen asks the service, again and again perhaps. The newest question wins: a late answer to an
 * earlier one is dropped here, not in each screen. The last answer stays until the next one has come.
 */
export class Loading<Answer> {
  private readonly lastAnswer = signal<Answer | undefined>(undefined);
  private readonly lastFailure = signal<RequestFailure | undefined>(undefined);
  private readonly waiting = signal(false);
  private question?: () => Promise<Answer>;
  private turn = 0;

  readonly answer = this.lastAnswer.asReadonly();
  readonly failure = this.lastFailure.asReadonly();
  readonly underWay = this.waiting.asReadonly();

  async ask(question: () => Promise<Answer>): Promise<void> {
    const turn = ++this.turn;
    this.question = question;
    this.lastFailure.set(undefined);
    this.waiting.set(true);
    try {
      const answer = await question();
      if (turn === this.turn) {
        this.lastAnswer.set(answer);
      }
    } catch (failure) {
      if (!isRefusal(failure)) {
        throw failure;
      }
      if (turn === this.turn) {
        this.lastFailure.set(failure);
      }
    } finally {
      if (turn === this.turn) {
        this.waiting.set(false);
      }
    }
  }

  /** Asks the last question again. */
  async retry(): Promise<void> {
    if (this.question) {
      await this.ask(this.question);
    }
  }
}
