import { DestroyRef, Injectable, computed, inject, signal } from '@angular/core';

import { BoxSyncService } from '../../core/box-sync-service';
import { ContentSynchronizer } from '../../core/content-synchronizer';
import type { CreateData } from '../../core/create-data';
import { OwnFailure } from '../../session/failure-styles';
import { tabOfApp } from './attachment-kinds';
import { AttachmentSlot } from './attachment-slot';
import { Delivery, textOf } from './delivery';
import { DraftKeeper } from './draft-keeper';
import { Recipients } from './recipients';
import { SentMessage } from './sent-message';

/**
 * The message that is being written. Each opening of the composer has a new `Composition`, for one message only. However
 * the dialog closes, a draft is stored unless the message has been sent.
 */
@Injectable()
export class Composition {
  private readonly contentSynchronizer = inject(ContentSynchronizer);
  private readonly draftKeeper = inject(DraftKeeper);
  private readonly recipients = inject(Recipients);
  private readonly sentMessage = inject(SentMessage);
  private readonly openBox = inject(BoxSyncService).value;
  private readonly delivery = new Delivery();
  private readonly waiting = signal(true);
  /** Draft ids by text, so that a changed text isn't lost when another tab sends its copy of the old one. */
  private readonly ids = new Map<string, string>();

  /**
   * Whether the previous message is still being sent. Writing can't start before that ends, since a failed message
   * comes back as the draft.
   */
  readonly isWaiting = this.waiting.asReadonly();

  readonly message = signal('');
  readonly sendEmail = signal(false);
  readonly slot = new AttachmentSlot();
  /**
   * Whether the user has opened the attachment, so that its editor takes the focus. If a draft has restored it, the
   * focus stays in the text.
   */
  readonly isAttaching = signal(false);
  readonly isReady = computed(() => this.message() !== '' && this.slot.isReady());

  constructor() {
    // The text that the notice is about appears here.
    this.draftKeeper.notice.close();
    this.draftKeeper.store = () => this.keep();
    inject(DestroyRef).onDestroy(() => {
      this.draftKeeper.store = undefined;
      this.keep();
      this.draftKeeper.look = () => this.settle();
      this.slot.end();
    });
  }

  /**
   * Restores the draft, or starts an empty message. `groups` are preselected groups of the open box; they replace the
   * recipients of the draft.
   */
  async begin({ groups, tab, start }: CreateData): Promise<void> {
    if (this.draftKeeper.underWay) {
      await this.draftKeeper.underWay;
      this.delivery.once.lookAhead();
    }
    this.waiting.set(false);
    const draft = this.draftKeeper.read();
    if (groups) {
      this.recipients.choose(groups);
    } else if (draft && draft.recipients.from === this.openBox()?.objid) {
      this.recipients.resume(draft.recipients);
    }
    if (draft?.id) {
      this.ids.set(draft.content ?? '', draft.id);
    }
    if (draft?.doubt) {
      this.ids.set(textOf(draft.doubt.values), draft.doubt.values.id);
    }
    this.delivery.once.doubt = draft?.doubt;
    this.message.set(draft?.content ?? '');
    this.sendEmail.set(draft?.sendEmail === true);
    const wanted = tab && tabOfApp[tab];
    const activeTab = draft?.activeTab ?? wanted;
    this.isAttaching.set(wanted !== undefined && !draft?.content && !draft?.activeTab);
    if (activeTab) {
      // `start` is the day or hour that the user has just clicked in the planner. A task or event from the draft moves
      // there.
      this.slot.open(activeTab, draft?.extradata, activeTab === wanted ? start : undefined);
    }
  }

  keep(): void {
    const id = this.id();
    if (this.waiting() || this.draftKeeper.isSent(id)) {
      return;
    }
    this.draftKeeper.keep({
      id,
      content: this.message() || undefined,
      sendEmail: this.sendEmail() || '',
      ...this.slot.keep(),
      doubt: this.delivery.once.doubt,
      recipients: {
        from: this.openBox()?.objid ?? '',
        destination: this.recipients.destination(),
        groups: this.recipients.chosen(),
      },
    });
  }

  async send(): Promise<void> {
    const draft = this.id();
    this.checkSent(draft);
    this.keep();
    const message = {
      objid: this.recipients.destination().context!.id,
      to: this.recipients.groups().map((group) => ({ ...group, selected: true as const })),
      content: this.message() + (this.sendEmail() ? ' @mail' : ''),
      ...this.slot.request(),
    };
    // If the page is closed during the request, nobody knows whether the message has arrived. So store the `doubt`. The
    // composer may be closed by then, and the user in another box: the other fields stay as they are.
    const storeDoubt = () =>
      this.draftKeeper.keep({ ...this.draftKeeper.read()!, doubt: this.delivery.once.doubt });
    const delivery = this.delivery.send(draft, message, this.slot.latest(), storeDoubt);
    const { id } = await this.draftKeeper.follow(delivery, this.message());
    if (message.extracontent) {
      this.contentSynchronizer.broadcast('itemsAdded', { family: message.extracontent, message: id });
    }
  }

  /** Whether the message has arrived, although `send` has failed since the response was lost. */
  hasArrived(): Promise<boolean> {
    return this.delivery.once.hasArrived();
  }

  /** Ends the draft if its message has arrived all the same, unless the user has changed it or is writing again. */
  private async settle(): Promise<void> {
    const id = this.delivery.once.doubt?.values.id;
    const isUnchanged = () => !this.draftKeeper.store && this.draftKeeper.read()?.id === id;
    if (id && (await this.hasArrived()) && isUnchanged()) {
      this.draftKeeper.markSent(id);
      this.draftKeeper.remove();
      this.sentMessage.announce();
    }
  }

  private id(): string {
    const text = this.message();
    const id = this.ids.get(text) ?? Math.random().toString(36).slice(2);
    this.ids.set(text, id);
    return id;
  }

  /**
   * Throws once if this message was sent already, for example from another tab. The user may want to send it again all the
   * same: it gets another id then.
   */
  private checkSent(id: string): void {
    if (this.draftKeeper.isSent(id)) {
      this.ids.delete(this.message());
      throw new OwnFailure('MISC.ALREADY_SENT');
    }
  }
}
