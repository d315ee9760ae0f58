import {
  ChangeDetectionStrategy,
  Component,
  booleanAttribute,
  computed,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import { RouterLink } from '@angular/router';
import { mdiAccountMultipleOutline, mdiReplyOutline } from '@mdi/js';

import type { Message } from '../../../contract/messages';
import { Broadcaster } from '../../core/broadcaster';
import { sameId } from '../../core/ids';
import { MessageSyncService } from '../../core/message-sync-service';
import { AddressPipe } from '../../session/address-pipe';
import { Auth } from '../../session/auth';
import { TranslatePipe } from '../../startup/translate-pipe';
import { MessageService } from '../../stores/message-service';
import { VnMessageAttachment } from '../attachments/vn-message-attachment';
import { TruncatePipe } from '../text/truncate-pipe';
import { VnAvatar } from '../vn-avatar';
import { VnIcon } from '../vn-icon';
import { VnSharedGroups } from '../vn-shared-groups';
import { Deletion } from './deletion';
import { Draft } from './draft';
import { MessageDrafts } from './message-drafts';
import { VnMessageForm } from './vn-message-form';
import { VnMessageMenu } from './vn-message-menu';
import { VnMessageText } from './vn-message-text';
import { VnMessageViewers } from './vn-message-viewers';
import { VnMoment } from './vn-moment';
import { VnReplyComposer } from './vn-reply-composer';
import { VnReplyList } from './vn-reply-list';

/** A message with all that can be done with it, wherever messages are shown. */
@Component({
  selector: 'vn-message',
  imports: [
    AddressPipe,
    RouterLink,
    TranslatePipe,
    TruncatePipe,
    VnAvatar,
    VnIcon,
    VnMessageAttachment,
    VnMessageForm,
    VnMessageMenu,
    VnMessageText,
    VnMessageViewers,
    VnMoment,
    VnReplyComposer,
    VnReplyList,
    VnSharedGroups,
  ],
  templateUrl: './vn-message.html',
  styleUrls: ['./vn-message.scss', './message-action.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    '[class.vn-resting]': 'deletion.underWay()',
    '(click)': 'tellLeft($event)',
  },
})
export class VnMessage {
  private readonly messageDrafts = inject(MessageDrafts);
  private readonly messageService = inject(MessageService);
  private readonly messageSyncService = inject(MessageSyncService);
  private readonly user = inject(Auth).user;

  readonly message = input.required<Message>();
  /** How many of its replies are shown. Absent: all. */
  readonly replyLimit = input<number>();
  /** It stands alone in the panel of messages, where it is not edited. */
  readonly isSingle = input(false, { transform: booleanAttribute });
  /** It stands beside its author, or beside an item. */
  readonly fromProfile = input(false, { transform: booleanAttribute });
  /** It stands beside an item that it carries. */
  readonly fromDisplay = input(false, { transform: booleanAttribute });

  /** A link of the card led elsewhere. */
  readonly left = output();
  /** The whole message with all its replies is asked for. */
  readonly opened = output();

  protected readonly broadcaster = inject(Broadcaster);
  protected readonly deletion = new Deletion();
  protected readonly icons = { groups: mdiAccountMultipleOutline, reply: mdiReplyOutline };

  protected readonly isInContext = computed(() => !sameId(this.message().objid, this.message().placeid));
  protected readonly canEdit = computed(
    () => !this.isSingle() && sameId(this.message().author_id, this.user()?.id),
  );
  protected readonly canDelete = computed(() => this.message().delperm === '1');
  /** Who was only shown the item is told nothing else of the message, and cannot answer it. */
  protected readonly canRead = computed(() => !this.fromDisplay() || this.message().content !== '');
  protected readonly draft = computed(() => this.messageDrafts.get('edit', this.message().id));
  /** Absent until they were asked for: from then on they are kept, shown or not. */
  protected readonly areGroupsShown = signal<boolean | undefined>(undefined);
  protected begun?: Draft;

  protected edit(): void {
    const { id, content } = this.message();
    this.begun = this.messageDrafts.begin('edit', id, content, async (text) => {
      await this.messageService.update(id, text);
      this.messageSyncService.broadcast('messageChanged', { id, content: text });
    });
  }

  protected delete(): void {
    const message = this.message();
    void this.deletion.ask(async () => {
      await this.messageService.delete(message);
      this.messageSyncService.broadcast('messageDeleted', message);
    });
  }

  /** Of all its links, those of its replies too. One that opens in another window leaves this one as it is. */
  protected tellLeft(event: MouseEvent): void {
    if (event.defaultPrevented && (event.target as Element).closest('a[href]:not([target])')) {
      this.left.emit();
    }
  }
}
