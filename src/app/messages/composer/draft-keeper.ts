import { Injectable, inject } from '@angular/core';

import { comebacks } from '../../core/comebacks';
import type { Doubt } from '../../core/once';
import { SENT_DRAFTS } from '../../session/auth';
import { readStored } from '../../session/stored';
import { UnsavedInput } from '../../ui/dialogs/unsaved-input';
import { UnsentNotice } from '../../ui/message/unsent-notice';
import type { KeptAttachment } from './attachment-slot';
import type { SentValues } from './delivery';
import type { Destination } from './recipients';

/** A message that was written but not sent. */
export interface MessageDraft extends Partial<KeptAttachment> {
  /** Identifies the message in all tabs: the browser copies the draft when the user duplicates a tab. */
  id?: string;
  content?: string;
  sendEmail: true | '';
  /**
   * Recipients chosen by the user. They are restored only where the draft was written: in the box with the id `from`,
   * or at the top level above all Oxels if it is `''`.
   */
  recipients: { from: number | ''; destination: Destination; groups: readonly number[] };
  doubt?: Doubt<SentValues>;
}

const KEY = 'newdraft';
/** How many ids of sent drafts are stored, the last ones. */
const MOST_SENT = 50;

/** Stores one unsent message per browser tab. It is deleted when the user signs out or another user signs in. */
@Injectable({ providedIn: 'root' })
export class DraftKeeper {
  private readonly unsavedInput = inject(UnsavedInput);

  /**
   * Resolves when the message being sent has arrived or failed. The next message has to wait, since a failed one comes
   * back as the draft.
   */
  underWay?: Promise<void>;
  /** Tells that the stored message has failed after its composer was closed. */
  readonly notice = new UnsentNotice();
  /** Stores the text of the composer, if that is open. */
  store?: () => void;
  /** Looks whether the stored message has arrived, after its composer was closed. Never sends anything. */
  look?: () => Promise<void>;

  constructor() {
    comebacks().subscribe(() => this.store || this.underWay || void this.look?.());
    this.unsavedInput.add(() => {
      this.store?.();
      const draft = this.underWay ? undefined : this.read();
      // Browsers may refuse to store a long one.
      const keptIn = KEY in sessionStorage ? 'storage' : 'memory';
      return draft ? [{ kind: 'MISC.MESSAGE', name: draft.content, keptIn }] : [];
    });
  }

  /** Returns the stored draft, unless another tab has sent it. */
  read(): MessageDraft | undefined {
    const draft = readStored<MessageDraft>(KEY, { recipients: { groups: [] } }, sessionStorage);
    return draft && this.isSent(draft.id) ? undefined : draft;
  }

  /** Whether a message was sent, perhaps from another tab. */
  isSent(id = ''): boolean {
    return this.sent().includes(id);
  }

  markSent(id: string): void {
    localStorage.setItem(SENT_DRAFTS, JSON.stringify([...this.sent(), id].slice(-MOST_SENT)));
  }

  /** Replaces the stored draft. A draft with neither text nor attachment removes it. */
  keep(draft: MessageDraft): void {
    if (draft.content || draft.activeTab) {
      sessionStorage.setItem(KEY, JSON.stringify(draft));
    } else {
      this.remove();
    }
  }

  remove(): void {
    sessionStorage.removeItem(KEY);
    this.look = undefined;
    this.notice.close();
  }

  private sent(): readonly string[] {
    return readStored<string[]>(SENT_DRAFTS, ['']) ?? [];
  }

  /** Waits for the `delivery` of the stored draft with this text, and removes the draft once the message has arrived. */
  follow<Made>(delivery: Promise<Made>, text: string): Promise<Made> {
    const unsaved = { kind: 'MISC.MESSAGE', name: text, keptIn: 'storage' } as const;
    return this.unsavedInput.whileSaving(this.clear(delivery), unsaved);
  }

  private async clear<Made>(delivery: Promise<Made>): Promise<Made> {
    const underWay = delivery.then(
      () => this.remove(),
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
