/*
 * Lets the user write a reply and shows the replies just sent below the form. The form exists only
 * as long as `MessageDrafts` has a reply draft for the message, which `begin` registers together
 * with the function that sends it. Sending passes through `ReplySynchronizer`, then `CreateOnce`,
 * and finally `MessageService`.
 */
import {
  ChangeDetectionStrategy,
  Component,
  OnInit,
  booleanAttribute,
  computed,
  inject,
  input,
  viewChild,
} from '@angular/core';

import type { Message } from '../../../contract/messages';
import { CreateOnce } from '../../core/once';
import { Auth } from '../../session/auth';
import { Translations } from '../../startup/translations';
import { MessageService } from '../../stores/message-service';
import { FormDrafts } from '../dialogs/form-drafts';
import { firstWords } from '../text/truncate-pipe';
import { Draft, ReplyOnce } from './draft';
import { MessageDrafts } from './message-drafts';
import { ReplySynchronizer } from './reply-synchronizer';
import { VnMessageForm } from './vn-message-form';
import { VnReply } from './vn-reply';

/** Form to reply to a message. It is hidden until `open` is called, unless the user has already begun a reply. */
@Component({
  selector: 'vn-reply-composer',
  imports: [VnMessageForm, VnReply],
  template: `
    @if (draft(); as draft) {
      <vn-message-form
        label="PHRASE.LABEL_1044"
        action="VERBS.SEND"
        [draft]="draft"
        [focused]="draft === opened"
      />
    }
    @for (reply of sent(); track $index) {
      <vn-reply [message]="reply" [fromProfile]="fromProfile()" />
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnReplyComposer implements OnInit {
  private readonly formDrafts = inject(FormDrafts);
  private readonly messageDrafts = inject(MessageDrafts);
  private readonly messageService = inject(MessageService);
  private readonly replySynchronizer = inject(ReplySynchronizer);
  private readonly translations = inject(Translations);
  private readonly user = inject(Auth).user;

  readonly message = input.required<Message>();
  /** As in `VnReply`, for the replies that were just sent. */
  readonly fromProfile = input(false, { transform: booleanAttribute });

  private readonly form = viewChild(VnMessageForm);

  protected readonly draft = computed(() => this.messageDrafts.get('reply', this.message().id));
  protected readonly sent = computed(() => this.replySynchronizer.getSent(this.message().id));
  /**
   * The draft that `open` has shown. Only this one gets the focus, so a draft restored by
   * `ngOnInit` doesn't take it away from elsewhere.
   */
  protected opened?: Draft;
  private once?: ReplyOnce;

  ngOnInit(): void {
    if (this.messageDrafts.isStored('reply', this.message().id)) {
      this.begin();
    }
  }

  open(): void {
    // A draft that already exists is reused, so that its text isn't lost. Its form is focused
    // directly, whereas the form of a new draft isn't rendered yet and gets the focus through its
    // `focused` input.
    this.opened = this.draft() ?? this.begin();
    this.form()?.focus();
  }

  private begin(): Draft {
    // Read once, so the draft keeps replying to this message even if the input changes later.
    const { id, author, objname } = this.message();
    // Only the user's own replies are listed, so the same words from somebody else can't be
    // mistaken for this reply.
    const once: ReplyOnce = new CreateOnce(async () =>
      (await this.messageService.getReplies(id)).filter(({ author_id }) => author_id === this.user()?.id),
    );
    // The user may have closed the form after a lost response, and write the same reply again.
    once.doubt = this.once?.doubt;
    // Kept for the next `begin`, which takes over its doubt.
    this.once = once;
    const send = async (content: string): Promise<undefined> => {
      this.formDrafts.storeHidden();
      await this.messageService.reply(id, content);
    };
    const request = (content: string) =>
      this.replySynchronizer.send(id, content, () =>
        once.runUncorrected(
          { content },
          () => send(content),
          (arrived) => firstWords(arrived.content),
        ),
      );
    // A function, so that the text is translated in the language in use when it is called.
    const where = () => `${this.translations.get('MISC.REPLY_WAITS')} ${author}, ${objname}.`;
    return this.messageDrafts.begin('reply', id, { start: '', request, where, once });
  }
}
