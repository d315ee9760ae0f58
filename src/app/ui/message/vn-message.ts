import {
  ChangeDetectionStrategy,
  Component,
  OnInit,
  booleanAttribute,
  computed,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import { RouterLink } from '@angular/router';
import { mdiAccountMultipleOutline, mdiMessageReplyTextOutline, mdiReplyOutline } from '@mdi/js';

import type { Message } from '../../../contract/messages';
import { Broadcaster } from '../../core/broadcaster';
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
import { focusStays } from '../focus-beside';
import { Deletion } from './deletion';
import { Draft } from './draft';
import { MessageDrafts } from './message-drafts';
import { ReplySynchronizer } from './reply-synchronizer';
import { VnMessageForm } from './vn-message-form';
import { VnMessageMenu } from './vn-message-menu';
import { VnMessageText } from './vn-message-text';
import { VnMessageViewers } from './vn-message-viewers';
import { VnMoment } from './vn-moment';
import { VnReplyComposer } from './vn-reply-composer';
import { VnReplyList } from './vn-reply-list';

/** Card of a message, with its replies and everything that the user can do with it. */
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
export class VnMessage implements OnInit {
  private readonly messageDrafts = inject(MessageDrafts);
  private readonly messageService = inject(MessageService);
  private readonly messageSyncService = inject(MessageSyncService);
  protected readonly replySynchronizer = inject(ReplySynchronizer);
  private readonly user = inject(Auth).user;

  readonly message = input.required<Message>();
  /** Number of replies to show. `undefined` shows all. */
  readonly replyLimit = input<number>();
  /** Whether the message is shown alone in the panel of messages, where it can't be edited. */
  readonly isSingle = input(false, { transform: booleanAttribute });
  /**
   * Set in the dialog of a profile and in the viewer for attachments. The author's name then links to the profile,
   * instead of opening another dialog.
   */
  readonly fromProfile = input(false, { transform: booleanAttribute });
  /** Whether the card lies beside the message's attachments in their viewer. The card itself then leaves them out. */
  readonly fromDisplay = input(false, { transform: booleanAttribute });

  /** Emits when a link in the card opens another page. */
  readonly left = output();
  /** Emits when the user wants to see all replies. */
  readonly opened = output();

  protected readonly broadcaster = inject(Broadcaster);
  protected readonly deletion = new Deletion();
  protected readonly icons = {
    groups: mdiAccountMultipleOutline,
    replies: mdiMessageReplyTextOutline,
    reply: mdiReplyOutline,
  };

  protected readonly isInContext = computed(() => this.message().objid !== this.message().placeid);
  protected readonly canEdit = computed(
    () => !this.isSingle() && this.message().author_id === this.user()?.id,
  );
  protected readonly canDelete = computed(() => this.message().delperm === '1');
  protected readonly draft = computed(() => this.messageDrafts.get('edit', this.message().id));
  /**
   * Whether to show the groups that the message is shared with. `undefined` until the user first opens them, so that
   * they are loaded only on demand.
   */
  protected readonly areGroupsShown = signal<boolean | undefined>(undefined);
  protected readonly lateReplies = signal(0);
  /** Whether the replies could not be loaded. */
  protected readonly failure = computed(() => this.replySynchronizer.failure(this.message().id));
  protected begun?: Draft;

  /** Updates the text of this message wherever it is shown. */
  private readonly show = ({ id, content }: Message): void =>
    this.messageSyncService.broadcast('messageChanged', { id, content });

  protected readonly isGone = async () => !(await this.messageService.find(this.message()));

  constructor() {
    // If it turns out that there are no replies, the button that has asked for them disappears.
    focusStays(this.failure);
  }

  ngOnInit(): void {
    if (this.canEdit() && this.messageDrafts.isStored('edit', this.message().id)) {
      this.begin();
    }
  }

  protected edit(): void {
    this.begun = this.begin();
  }

  private begin(): Draft {
    const message = this.message();
    return this.messageDrafts.edit(message, () => this.messageService.find(message), this.show);
  }

  protected delete(): void {
    const message = this.message();
    const drop = () => this.messageSyncService.broadcast('messageDeleted', message);
    void this.deletion.ask(() => this.messageService.delete(message, this.show, drop));
  }

  /** Emits `left` for links in the card and its replies, except for those that open in another window. */
  protected tellLeft(event: MouseEvent): void {
    if (event.defaultPrevented && (event.target as Element).closest('a[href]:not([target])')) {
      this.left.emit();
    }
  }
}
