import { DestroyRef, Injectable, computed, inject, signal } from '@angular/core';

import { BoxSyncService } from '../../core/box-sync-service';
import { ContentSynchronizer } from '../../core/content-synchronizer';
import type { CreateData } from '../../core/create-data';
import { sameId } from '../../core/ids';
import { Auth } from '../../session/auth';
import { tabOfApp } from './attachment-kinds';
import { AttachmentSlot } from './attachment-slot';
import { Delivery } from './delivery';
import { DraftKeeper } from './draft-keeper';
import { Recipients } from './recipients';

/** A message as far as it has been written. Whatever becomes of its dialog, it is kept until it has been sent. */
@Injectable()
export class Composition {
  private readonly contentSynchronizer = inject(ContentSynchronizer);
  private readonly draftKeeper = inject(DraftKeeper);
  private readonly recipients = inject(Recipients);
  private readonly openBox = inject(BoxSyncService).value;
  private readonly delivery = new Delivery();
  private readonly user = inject(Auth).user;
  private readonly writer = this.user()?.id;
  private readonly waiting = signal(true);
  private isSent = false;
  private isLeft = false;

  /** The former message is still on its way: until it has arrived, or come back, this one cannot begin. */
  readonly isWaiting = this.waiting.asReadonly();

  readonly message = signal('');
  readonly sendEmail = signal(false);
  readonly slot = new AttachmentSlot();
  /** The user wants to fill in what comes along. What a draft brings back must not take the cursor from its words. */
  readonly isAttaching = signal(false);
  readonly isReady = computed(() => this.message() !== '' && this.slot.isReady());

  constructor() {
    inject(DestroyRef).onDestroy(() => {
      this.keep();
      this.isLeft = true;
      this.slot.end();
    });
  }

  /** Goes on with what was not sent, for other groups of the open box if they are named. */
  async begin({ groups, tab, start }: CreateData): Promise<void> {
    if (this.draftKeeper.underWay) {
      await this.draftKeeper.underWay;
      this.delivery.once.lookAhead();
    }
    this.waiting.set(false);
    const draft = this.draftKeeper.read();
    if (groups) {
      this.recipients.choose(groups);
    } else if (draft && sameId(draft.recipients.from, this.openBox()?.objid)) {
      this.recipients.resume(draft.recipients);
    }
    this.delivery.once.doubt = draft?.doubt;
    this.message.set(draft?.content ?? '');
    this.sendEmail.set(draft?.sendEmail === true);
    const wanted = tab && tabOfApp[tab];
    const activeTab = draft?.activeTab ?? wanted;
    this.isAttaching.set(wanted !== undefined && !draft?.content && !draft?.activeTab);
    if (activeTab) {
      // What was planned before is now for the day that the user has just chosen.
      this.slot.open(activeTab, draft?.extradata, activeTab === wanted ? start : undefined);
    }
  }

  keep(): void {
    // The next user of the page keeps their own.
    if (this.waiting() || this.isSent || this.user()?.id !== this.writer) {
      return;
    }
    const { doubt } = this.delivery.once;
    if (this.isLeft) {
      // It is kept already, as it was then.
      this.draftKeeper.keep({ ...this.draftKeeper.read()!, doubt });
      return;
    }
    this.draftKeeper.keep({
      content: this.message() || undefined,
      sendEmail: this.sendEmail() || '',
      ...this.slot.keep(),
      doubt,
      recipients: {
        from: this.openBox()?.objid ?? '',
        destination: this.recipients.destination(),
        groups: this.recipients.chosen(),
      },
    });
  }

  async send(): Promise<void> {
    const message = {
      objid: this.recipients.destination().context!.id,
      to: this.recipients.groups().map((group) => ({ ...group, selected: true as const })),
      content: this.message() + (this.sendEmail() ? ' @mail' : ''),
      ...this.slot.request(),
    };
    // Whoever leaves the page now cannot know whether it arrives: the draft remembers that too.
    const delivery = this.delivery.send(message, this.slot.latest(), () => this.keep());
    const { id } = await this.draftKeeper.follow(delivery);
    this.isSent = true;
    if (message.extracontent) {
      this.contentSynchronizer.broadcast('itemsAdded', { family: message.extracontent, message: id });
    }
  }
}
