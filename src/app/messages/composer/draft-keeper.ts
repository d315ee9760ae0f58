import { Injectable, inject } from '@angular/core';

import type { Doubt } from '../../core/once';
import { SessionScope } from '../../session/session-scope';
import { readStored } from '../../session/stored';
import type { KeptAttachment } from './attachment-slot';
import type { Destination } from './recipients';

/** What was written and not sent. */
export interface MessageDraft extends Partial<KeptAttachment> {
  content?: string;
  sendEmail: true | '';
  /** Whom it was meant for. They are remembered where it was written, and nowhere else. */
  recipients: { from: number | ''; destination: Destination; groups: readonly number[] };
  doubt?: Doubt;
}

const KEY = 'newdraft';

/**
 * Keeps one message for as long as this tab of the browser is there, until it has been sent. Session storage belongs
 * to whoever wrote it (`WritingScope`).
 */
@Injectable({ providedIn: 'root' })
export class DraftKeeper {
  /** The end of a delivery, good or bad. Only then can the next message begin: this one may come back. */
  underWay?: Promise<void>;

  constructor() {
    inject(SessionScope).join(() => (this.underWay = undefined));
  }

  read(): MessageDraft | undefined {
    return readStored(KEY, sessionStorage);
  }

  /** One without words or attachment takes the place of the former all the same. */
  keep(draft: MessageDraft): void {
    if (draft.content || draft.activeTab) {
      sessionStorage.setItem(KEY, JSON.stringify(draft));
    } else {
      sessionStorage.removeItem(KEY);
    }
  }

  /** What was kept last is on its way, and forgotten once it has arrived. */
  async follow<Made>(delivery: Promise<Made>): Promise<Made> {
    const underWay = delivery.then(
      () => {
        // The next user of the page keeps their own.
        if (this.underWay === underWay) {
          sessionStorage.removeItem(KEY);
        }
      },
      () => undefined,
    );
    this.underWay = underWay;
    await underWay;
    if (this.underWay === underWay) {
      this.underWay = undefined;
    }
    return delivery;
  }
}
