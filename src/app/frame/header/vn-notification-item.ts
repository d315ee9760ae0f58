/*
 * Derives the few lines of a notification from a message and its replies. Author and age come from
 * the latest entry, while the number of files comes from the message itself. Everything is
 * computed from signals, so the item follows new inputs, a change of language and the passing of
 * time.
 */
import { LowerCasePipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import {
  mdiChevronRight,
  mdiLayersOutline,
  mdiPaperclip,
  mdiReplyOutline,
  mdiViewGridOutline,
} from '@mdi/js';

import type { Message, Reply } from '../../../contract/messages';
import { formatAge, readTime } from '../../core/dates';
import { minutes } from '../../core/minutes';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { VnAvatar } from '../../ui/vn-avatar';
import { VnIcon } from '../../ui/vn-icon';
import { shortAuthor } from './person-texts';

/** A message, or the latest reply to it, in a few lines: who wrote it, how long ago, the text and the box. */
@Component({
  selector: 'vn-notification-item',
  imports: [LowerCasePipe, TranslatePipe, VnAvatar, VnIcon],
  templateUrl: './vn-notification-item.html',
  styleUrl: './vn-notification-item.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnNotificationItem {
  private readonly lang = inject(Translations).lang;
  private readonly now = minutes();

  readonly message = input.required<Message>();
  /** Replies to the message, newest first. */
  readonly replies = input.required<readonly Reply[]>();

  /**
   * Relies on the order of the replies: the first one counts as the latest. With an empty list,
   * the message itself is used.
   */
  protected readonly latest = computed(() => this.replies().at(0) ?? this.message());
  protected readonly author = computed(() => shortAuthor(this.latest().author));
  /**
   * Reading the clock signal here makes the age advance while the item stays open.
   */
  protected readonly age = computed(() =>
    formatAge(readTime(this.latest().date), this.lang(), this.now().getTime()),
  );
  /**
   * Attachments count only for the types "files" and "media". A message of another type gives 0,
   * even if its list of attachments isn't empty.
   */
  protected readonly files = computed(() => {
    const { attachments, extratype } = this.message();
    return extratype === 'files' || extratype === 'media' ? attachments.length : 0;
  });

  protected readonly icons = {
    context: mdiLayersOutline,
    files: mdiPaperclip,
    inside: mdiChevronRight,
    oxel: mdiViewGridOutline,
    replies: mdiReplyOutline,
  };
}
