import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import {
  mdiAccountGroupOutline,
  mdiCalendarClock,
  mdiFileCheckOutline,
  mdiMessageReplyTextOutline,
  mdiPaperclip,
  mdiTextLong,
} from '@mdi/js';

import type { Task } from '../../../contract/tasks';
import { appAddress } from '../../core/app-address';
import { CONTEXTS, TASKS, appWith } from '../../core/apps';
import { formatPunctually } from '../../core/dates';
import { fullName } from '../../core/full-name';
import { minutes } from '../../core/minutes';
import { TranslatePipe } from '../../startup/translate-pipe';
import { TextKey, Translations } from '../../startup/translations';
import { InFull } from '../../ui/attachments/in-full';
import { VnTaskTick } from '../../ui/tasks/vn-task-tick';
import { VnAvatar } from '../../ui/vn-avatar';
import { VnIcon } from '../../ui/vn-icon';

interface Mark {
  icon: string;
  label: TextKey;
  /** Number of replies or answers, shown beside `icon`. `undefined` shows only the icon, and 0 hides both. */
  total?: number;
}

/**
 * Card of a task in a list: its status, deadline and assignee. A click on the card opens the task, except on its
 * checkbox and the links to its box.
 */
@Component({
  selector: 'vn-task-details',
  imports: [RouterLink, TranslatePipe, VnAvatar, VnIcon, VnTaskTick],
  templateUrl: './vn-task-details.html',
  styleUrls: ['../../ui/attachments/task-badge.scss', './vn-task-details.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnTaskDetails {
  protected readonly inFull = inject(InFull);
  private readonly lang = inject(Translations).lang;
  /** Current time, so that the deadline's text changes from "tomorrow" to "today" at midnight. */
  private readonly now = minutes();

  readonly data = input.required<Task>();

  protected readonly tasks = computed(() => appAddress(this.data().objid, appWith(TASKS).uri));
  protected readonly dashboard = computed(() => appAddress(this.data().objid));
  protected readonly due = computed(() =>
    formatPunctually(this.data().end, this.lang(), this.now().getTime()),
  );
  protected readonly person = computed(() => {
    const { assigned_to_detail: person } = this.data();
    return person && { name: fullName(person), image: person.image };
  });
  protected readonly marks = computed(() => {
    const { text, is_attachment, reply_total, answer_total } = this.data();
    const [replies, answers] = [Number(reply_total), Number(answer_total)];
    const marks: Mark[] = [
      { icon: mdiTextLong, label: 'NOUNS.DESCRIPTION', total: text ? undefined : 0 },
      { icon: mdiPaperclip, label: 'PHRASE.ATTACHMENTS', total: is_attachment ? undefined : 0 },
      {
        icon: mdiMessageReplyTextOutline,
        label: replies === 1 ? 'PHRASE.REPLY' : 'PHRASE.REPLIES',
        total: replies,
      },
      { icon: mdiFileCheckOutline, label: answers === 1 ? 'MISC.ANSWER' : 'MISC.ANSWERS', total: answers },
    ];
    return marks.filter(({ total }) => total !== 0);
  });
  protected readonly icons = {
    box: appWith(CONTEXTS).icon,
    due: mdiCalendarClock,
    group: mdiAccountGroupOutline,
  };
}
