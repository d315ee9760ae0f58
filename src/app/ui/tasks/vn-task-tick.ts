import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { mdiCheckCircle, mdiCheckboxBlankCircleOutline } from '@mdi/js';

import type { Task } from '../../../contract/tasks';
import { minutes } from '../../core/minutes';
import { TranslatePipe } from '../../startup/translate-pipe';
import { getTaskStatus, statusTexts } from '../attachments/task-status';
import { CapitalPipe } from '../text/capital-pipe';
import { VnIcon } from '../vn-icon';
import { TaskTicks } from './task-ticks';

/**
 * Status of a task, with a checkbox: anyone who sees the task may mark it as done, and homework is then done for the
 * whole group. Users who have handed in an answer see the status of that answer beside the checkbox.
 */
@Component({
  selector: 'vn-task-tick',
  imports: [CapitalPipe, TranslatePipe, VnIcon],
  template: `
    <button
      type="button"
      role="checkbox"
      class="badge"
      [class]="status()"
      [attr.aria-checked]="isDone()"
      (click)="ticks.toggle(task())"
    >
      <vn-icon [path]="isDone() ? icons.done : icons.open" />
      <span>
        {{ texts[status()] | translate | capital }}
        @if (isAnswered()) {
          <span class="vn-unseen">, {{ 'VERBS.DONE' | translate }}</span>
        }
        @if (task().assigned_to_group_title) {
          <small>{{ 'MISC.FOR_EVERYBODY' | translate }}</small>
        }
      </span>
      <span class="vn-unseen">: {{ task().title }}</span>
    </button>
  `,
  styleUrls: ['../attachments/task-badge.scss', './vn-task-tick.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnTaskTick {
  protected readonly ticks = inject(TaskTicks);

  readonly task =
    input.required<
      Pick<Task, 'id' | 'title' | 'done' | 'end' | 'task_homework_status' | 'assigned_to_group_title'>
    >();

  /** Whether the service reports the task as expired. Absent: calculated from the end of the task. */
  readonly isExpired = input<boolean>();

  private readonly now = minutes();
  protected readonly isDone = computed(() => this.ticks.doneOf(this.task()) === '1');
  readonly status = computed(() =>
    getTaskStatus(
      { ...this.task(), done: this.isDone() ? '1' : '0' },
      this.now().getTime(),
      this.isExpired(),
    ),
  );
  protected readonly isAnswered = computed(() => ['submitted', 'checked'].includes(this.status()));
  protected readonly texts = statusTexts;
  protected readonly icons = { done: mdiCheckCircle, open: mdiCheckboxBlankCircleOutline };
}
