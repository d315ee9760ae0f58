import { inject, signal } from '@angular/core';

import type { Reply } from '../../../contract/messages';
import { isSame } from '../../core/merge-changes';
import type { CreateOnce } from '../../core/once';
import { Sending } from '../../core/sending';
import { RequestFailure, unlessRefused } from '../../session/failure-styles';
import { TextKey, Translations } from '../../startup/translations';
import { say } from '../say';
import { UnsentNotice } from './unsent-notice';

/** Creates a reply, but never twice. */
export type ReplyOnce = CreateOnce<{ content: string }, Reply>;

export interface DraftOptions {
  /** Text at the beginning: that of an edited message, or an empty one. */
  readonly start: string;
  readonly request: (text: string) => Promise<void>;
  /** Tells where the text waits if the user has left before it could be sent. */
  readonly where: () => string;
  /**
   * Loads the latest text of an edited message, which its author may have changed on another device. Resolves to
   * `undefined` if the message was deleted.
   */
  readonly find?: () => Promise<string | undefined>;
  /** Remembers whether a new reply may have arrived already. */
  readonly once?: ReplyOnce;
}

/** What restores a draft after a phone has closed the page. */
export interface StoredDraft {
  readonly start: string;
  readonly text: string;
  readonly tried: readonly string[];
  readonly doubt?: ReplyOnce['doubt'];
}

/** Whether an element is neither scrolled away nor below a dialog. */
function isInSight(element: Element): boolean {
  const { x, y, width, height } = element.getBoundingClientRect();
  return element.contains(document.elementFromPoint(x + width / 2, y + height / 2));
}

/** Text that the user is writing, and the state of sending it. */
export class Draft {
  private readonly translations = inject(Translations);
  private readonly notice = new UnsentNotice();
  private readonly start = signal('');
  /** Texts that were sent without a response. The service may have saved one of them. */
  private readonly tried: string[] = [];

  readonly text = signal('');
  readonly sending = new Sending(({ error }) => {
    if (![...this.forms].some(isInSight)) {
      this.notice.show({ kind: this.kind, text: this.text(), error, where: this.options.where() });
    }
  });
  /** The forms on the page that show this draft. */
  readonly forms = new Set<Element>();

  constructor(
    private readonly options: DraftOptions,
    private readonly discard: () => void,
    stored?: StoredDraft,
  ) {
    this.begin(stored?.start ?? options.start);
    if (stored) {
      this.text.set(stored.text);
      this.tried.push(...stored.tried);
      if (options.once) {
        options.once.doubt = stored.doubt;
        void this.lookAgain();
      }
    }
    void this.readAnew(stored?.text);
  }

  stored(): StoredDraft {
    return { start: this.start(), text: this.text(), tried: this.tried, doubt: this.options.once?.doubt };
  }

  /** Whether this is a new reply, instead of a changed message or reply. */
  get isReply(): boolean {
    return !this.options.find;
  }

  /** Discards the draft with its text. */
  close(): void {
    this.notice.close();
    this.discard();
  }

  get kind(): TextKey {
    return this.isReply ? 'PHRASE.REPLY' : 'MISC.EDITED_MESSAGE';
  }

  isChanged(): boolean {
    return this.text() !== this.start();
  }

  /** An edited message may be empty, since it can consist of its attachments alone. */
  isReady(): boolean {
    return !this.isReply || this.text().trim() !== '';
  }

  /** Sends the text. The draft stays until the service has accepted it. */
  async send(): Promise<void> {
    if (this.isReady() && (await this.sending.run(() => this.save(this.text())))) {
      this.close();
      say(this.translations.get(this.isReply ? 'MISC.REPLY_SENT' : 'MISC.SAVED'));
    }
  }

  /**
   * If the reply has arrived although its response was lost, ends as after a success, or tells the user if they have
   * written something else since. Nothing is sent.
   */
  async lookAgain(): Promise<void> {
    if (!this.sending.underWay() && (await this.options.once?.hasArrived())) {
      await this.send();
    }
  }

  private async save(text: string): Promise<void> {
    // If the service refuses to tell the latest text, it may still accept the new one.
    const now = this.options.find && (await unlessRefused(this.options.find()));
    if (now !== undefined && ![this.start(), text, ...this.tried].some((known) => isSame(known, now))) {
      this.start.set(now);
      throw {
        error: this.translations.get('MISC.REWRITTEN'),
        changes: [{ label: this.translations.get('MISC.MESSAGE'), now, own: text }],
      } satisfies RequestFailure;
    }
    this.tried.push(text);
    await this.options.request(text);
  }

  /**
   * Loads the latest text. It is ignored if the user has typed something meanwhile. A `restored` draft ends if the service
   * has its text already: it was sent right before a phone has closed the page.
   */
  private async readAnew(restored?: string): Promise<void> {
    const now = await this.options.find?.().catch(() => undefined);
    if (now === undefined) {
      return;
    }
    if (restored !== undefined && restored === this.text() && isSame(now, restored)) {
      this.close();
    } else if (!this.isChanged()) {
      this.begin(now);
    }
  }

  private begin(text: string): void {
    this.start.set(text);
    this.text.set(text);
  }
}
