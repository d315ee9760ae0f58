import { signal } from '@angular/core';

import { Sending } from '../../core/sending';

/** Text that the user is writing, and the state of sending it. */
export class Draft {
  readonly text;
  readonly sending = new Sending();

  constructor(
    private readonly start: string,
    /** Whether an empty text can be sent: an edited message can consist of its attachments alone. */
    private readonly mayBeEmpty: boolean,
    private readonly request: (text: string) => Promise<void>,
    /** Discards the draft with its text. */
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

  /** Sends the text. The draft stays until the service has accepted it. */
  async send(): Promise<void> {
    if (this.isReady() && (await this.sending.run(() => this.request(this.text())))) {
      this.close();
    }
  }
}
