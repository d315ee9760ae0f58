/*
 * Works out what a task card shows: the status, whether an answer is still awaited, and a list of
 * dates and people. Everything is derived from the attachment, the current time and the language,
 * so the card stores no state of its own.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { mdiCheckCircle, mdiDownload } from '@mdi/js';

import type { TaskAttachment } from '../../../contract/attachments';
import { formatDateTime, readTime } from '../../core/dates';
import { minutes } from '../../core/minutes';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { AboutPipe } from '../text/about-pipe';
import { VnIcon } from '../vn-icon';
import { getTaskStatus, statusTexts } from './task-status';
import { VnAttachmentTitle } from './vn-attachment-title';

/** Card of a task with its status, dates and people. */
@Component({
  selector: 'vn-attachment-task',
  imports: [AboutPipe, TranslatePipe, VnAttachmentTitle, VnIcon],
  templateUrl: './vn-attachment-task.html',
  styleUrls: ['./attachment.scss', './task-badge.scss', './vn-attachment-task.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnAttachmentTask {
  private readonly translations = inject(Translations);
  /**
   * `status` reads the time from here because a `computed` that called `Date.now()` would not run
   * again merely because time passes.
   */
  private readonly now = minutes();

  readonly attachment = input.required<TaskAttachment>();
  readonly opened = output();

  protected readonly status = computed(() => getTaskStatus(this.attachment(), this.now().getTime()));
  /**
   * `checked` belongs to this list and the next: such homework is both over and answered, while
   * `submitted` is answered but not over.
   */
  protected readonly isOver = computed(() => ['done', 'checked'].includes(this.status()));
  protected readonly isAnswered = computed(() => ['submitted', 'checked'].includes(this.status()));
  protected readonly texts = statusTexts;
  /**
   * Neither `done` nor the deadline matters here. Homework with an empty `task_homework_status`
   * and `is_admin_author` 0 still awaits an answer when its status is `expired`.
   */
  protected readonly awaitsAnswer = computed(() => {
    const { task_type, task_homework_status, is_admin_author } = this.attachment();
    return task_type === 'homework' && !task_homework_status && is_admin_author === 0;
  });
  /**
   * The order here is the order of the list. Entries with an empty value are dropped, so a task
   * with just a deadline and a responsible person yields two.
   */
  protected readonly facts = computed(() => {
    const task = this.attachment();
    return (
      [
        { label: 'PHRASE.STARTS_ON', value: this.moment(task.start) },
        { label: 'PHRASE.DEADLINE', value: this.moment(task.deadline) },
        { label: 'PHRASE.ASSIGNED_TO', value: task.assigned_to_name },
        { label: 'PHRASE.RESPONSIBLE', value: task.responsible_name },
        { label: 'PHRASE.DONE_BY', value: task.doneby_name },
      ] as const
    ).filter(({ value }) => value);
  });
  protected readonly icons = { check: mdiCheckCircle, files: mdiDownload };

  /**
   * A missing date is read as an empty text. Its entry disappears from `facts` if the formatted
   * result is empty.
   */
  private moment(text: string): string {
    return formatDateTime(readTime(text || ''), this.translations.lang());
  }
}
