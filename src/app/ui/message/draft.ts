import { signal } from '@angular/core';

import { isRefusal } from '../../session/failure-styles';

/** What somebody is writing, and how its sending goes. */
export class Draft {
  private readonly sending = signal(false);
  private readonly refusal = signal('');

  readonly text;
  readonly underWay = this.sending.asReadonly();
  readonly failure = this.refusal.asReadonly();

  constructor(
    private readonly start: string,
    /** A message may live by what came with it alone, an answer may not. */
    private readonly mayBeEmpty: boolean,
    private readonly request: (text: string) => Promise<void>,
    /** Nobody writes on: its words go with it. */
    readonly close: () => void,
  ) {
    this.text = signal(start);
  }

  isChanged(): boolean {
    return this.text() !== this.start;
  }

  isReady(): boolean {
    return this.mayBeEmpty || this.text().trim() !== '';
  }

  /** Once at a time. It stays until it has arrived. */
  async send(): Promise<void> {
    if (this.sending() || !this.isReady()) {
      return;
    }
    this.sending.set(true);
    this.refusal.set('');
    try {
      await this.request(this.text());
      this.close();
    } catch (failure) {
      if (!isRefusal(failure)) {
        throw failure;
      }
      this.refusal.set(failure.error);
    } finally {
      this.sending.set(false);
    }
  }
}
