import { Injectable, inject } from '@angular/core';

import type { Doubt } from '../../core/once';
import { SessionScope } from '../../session/session-scope';
import { readStored } from '../../session/stored';
import type { KeptAttachment } from './attachment-slot';
import type { Destination } from './recipients';

/** A message that was written but not sent. */
export interface MessageDraft extends Partial<KeptAttachment> {
  content?: string;
  sendEmail: true | '';
  /**
   * Recipients chosen by the user. They are restored only where the draft was written: in the box with the id `from`,
   * or at the top level above all Oxels if it is `''`.
   */
  recipients: { from: number | ''; destination: Destination; groups: readonly number[] };
  doubt?: Doubt;
}

const KEY = 'newdraft';

/** Stores one unsent message per browser tab. It is deleted when the user signs out or another user signs in. */
@Injectable({ providedIn: 'root' })
export class DraftKeeper {
  /**
   * Resolves when the message being sent has arrived or failed. The next message has to wait, since a failed one comes
   * back as the draft.
   */
  underWay?: Promise<void>;

  constructor() {
    inject(SessionScope).join(() => (this.underWay = undefined));
  }

  read(): MessageDraft | undefined {
    return readStored<MessageDraft>(KEY, { recipients: { groups: [] } }, sessionStorage);
  }

  /** Replaces the stored draft. A draft with neither text nor attachment removes it. */
  keep(draft: MessageDraft): void {
    if (draft.content || draft.activeTab) {
      sessionStorage.setItem(KEY, JSON.stringify(draft));
    } else {
      sessionStorage.removeItem(KEY);
    }
  }

  /** Waits for the `delivery` of the stored draft, and removes the draft once the message has arrived. */
  async follow<Made>(delivery: Promise<Made>): Promise<Made> {
    const underWay = delivery.then(
      () => {
        // If the session has ended in the meantime, `underWay` was reset, and the stored draft may belong to the next
        // user.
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
