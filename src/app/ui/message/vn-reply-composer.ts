import {
  ChangeDetectionStrategy,
  Component,
  OnInit,
  computed,
  inject,
  input,
  viewChild,
} from '@angular/core';

import { CreateOnce } from '../../core/once';
import { Auth } from '../../session/auth';
import { MessageService } from '../../stores/message-service';
import { FormDrafts } from '../dialogs/form-drafts';
import { firstWords } from '../text/truncate-pipe';
import { Draft, ReplyOnce } from './draft';
import { MessageDrafts } from './message-drafts';
import { ReplySynchronizer } from './reply-synchronizer';
import { VnMessageForm } from './vn-message-form';

/** Form to reply to a message. It is hidden until `open` is called, unless the user has already begun a reply. */
@Component({
  selector: 'vn-reply-composer',
  imports: [VnMessageForm],
  template: `
    @if (draft(); as draft) {
      <vn-message-form
        label="PHRASE.LABEL_1044"
        action="VERBS.SEND"
        [draft]="draft"
        [focused]="draft === opened"
      />
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnReplyComposer implements OnInit {
  private readonly formDrafts = inject(FormDrafts);
  private readonly messageDrafts = inject(MessageDrafts);
  private readonly messageService = inject(MessageService);
  private readonly replySynchronizer = inject(ReplySynchronizer);
  private readonly user = inject(Auth).user;

  readonly messageId = input.required<string>();

  private readonly form = viewChild(VnMessageForm);

  protected readonly draft = computed(() => this.messageDrafts.get('reply', this.messageId()));
  protected opened?: Draft;
  private once?: ReplyOnce;

  ngOnInit(): void {
    if (this.messageDrafts.isStored('reply', this.messageId())) {
      this.begin(this.messageId());
    }
  }

  open(): void {
    this.opened = this.draft() ?? this.begin(this.messageId());
    this.form()?.focus();
  }

  private begin(id: string): Draft {
    const once: ReplyOnce = new CreateOnce(async () =>
      (await this.messageService.getReplies(id)).filter(({ author_id }) => author_id === this.user()?.id),
    );
    // The user may have closed the form after a lost response, and write the same reply again.
    once.doubt = this.once?.doubt;
    this.once = once;
    const request = async (content: string) => {
      const send = () => {
        this.formDrafts.storeHidden();
        return this.messageService.reply(id, content);
      };
      await once.runUncorrected<unknown>({ content }, send, (arrived) => firstWords(arrived.content));
      // The live connection reports the reply as well, but may be interrupted.
      this.replySynchronizer.tell(id);
    };
    return this.messageDrafts.begin('reply', id, { start: '', request, once });
  }
}
