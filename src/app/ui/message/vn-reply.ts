import {
  ChangeDetectionStrategy,
  Component,
  OnInit,
  booleanAttribute,
  computed,
  inject,
  input,
} from '@angular/core';
import { RouterLink } from '@angular/router';

import type { Reply } from '../../../contract/messages';
import { Broadcaster } from '../../core/broadcaster';
import { AddressPipe } from '../../session/address-pipe';
import { Auth } from '../../session/auth';
import { MessageService } from '../../stores/message-service';
import { VnAvatar } from '../vn-avatar';
import { Deletion } from './deletion';
import { Draft } from './draft';
import { MessageDrafts } from './message-drafts';
import { ReplySynchronizer } from './reply-synchronizer';
import { VnMessageForm } from './vn-message-form';
import { VnMessageMenu } from './vn-message-menu';
import { VnMessageText } from './vn-message-text';
import { VnMoment } from './vn-moment';

/** Reply below a message. Its author can edit or delete it as soon as it has an id. */
@Component({
  selector: 'vn-reply',
  imports: [AddressPipe, RouterLink, VnAvatar, VnMessageForm, VnMessageMenu, VnMessageText, VnMoment],
  templateUrl: './vn-reply.html',
  styleUrl: './vn-reply.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.vn-resting]': 'deletion.underWay()' },
})
export class VnReply implements OnInit {
  private readonly messageDrafts = inject(MessageDrafts);
  private readonly messageService = inject(MessageService);
  private readonly replySynchronizer = inject(ReplySynchronizer);
  private readonly user = inject(Auth).user;

  readonly message = input.required<Reply>();
  /**
   * Set in the dialog of a profile and in the viewer for attachments. The author's name then links to the profile,
   * instead of opening it in another dialog.
   */
  readonly fromProfile = input(false, { transform: booleanAttribute });

  protected readonly broadcaster = inject(Broadcaster);
  protected readonly deletion = new Deletion();
  protected readonly isOwn = computed(
    () => this.message().id !== '' && this.message().author_id === this.user()?.id,
  );
  protected readonly draft = computed(() => this.messageDrafts.get('edit', this.message().id));
  protected opened?: Draft;

  /** Updates the text of this reply wherever it is shown. */
  private readonly show = (latest: Reply): void => this.replySynchronizer.changeReply(latest, latest.content);

  ngOnInit(): void {
    if (this.messageDrafts.isStored('edit', this.message().id)) {
      this.begin();
    }
  }

  protected edit(): void {
    this.opened = this.begin();
  }

  private begin(): Draft {
    const reply = this.message();
    return this.messageDrafts.edit(reply, () => this.messageService.findReply(reply), this.show);
  }

  protected delete(): void {
    const reply = this.message();
    const drop = () => this.replySynchronizer.deleteReply(reply);
    void this.deletion.ask(() => this.messageService.deleteReply(reply, this.show, drop));
  }
}
