import { signal } from '@angular/core';

import { Sending } from '../../core/sending';

/** What somebody is writing, and how its sending goes. */
export class Draft {
  readonly text;
  readonly sending = new Sending();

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

  /** It stays until it has arrived. */
  async send(): Promise<void> {
    if (this.isReady() && (await this.sending.run(() => this.request(this.text())))) {
      this.close();
    }
  }
}
