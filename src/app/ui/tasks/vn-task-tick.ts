import { LowerCasePipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { mdiCheckCircle, mdiCheckboxBlankCircleOutline } from '@mdi/js';

import type { Task, TaskDetail } from '../../../contract/tasks';
import { minutes } from '../../core/minutes';
import { TranslatePipe } from '../../startup/translate-pipe';
import { getTaskStatus, statusTexts } from '../attachments/task-status';
import { CapitalPipe } from '../text/capital-pipe';
import { VnIcon } from '../vn-icon';
import { TaskTicks } from './task-ticks';

/**
 * Status of a task, with a checkbox: anyone who sees the task may mark it as done, and homework is then done for the
 * whole group. Users who have handed in an answer see the status of that answer, and below it that of the task. They have
 * no checkbox, since they would take it for their own part.
 */
@Component({
  selector: 'vn-task-tick',
  imports: [CapitalPipe, LowerCasePipe, TranslatePipe, VnIcon],
  template: `
    @if (isAnswered()) {
      <div class="badge" [class]="status()">
        <div>
          {{ texts[status()] | translate }}
          <small>
            {{ 'MISC.FOR_EVERYBODY' | translate | capital }}: {{ texts[general()] | translate | lowercase }}
          </small>
        </div>
      </div>
    } @else {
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
          @if (isForGroup()) {
            <small>{{ 'MISC.FOR_EVERYBODY' | translate }}</small>
          }
        </span>
        <span class="vn-unseen">: {{ task().title }}</span>
      </button>
    }
  `,
  styleUrls: ['../attachments/task-badge.scss', './vn-task-tick.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnTaskTick {
  protected readonly ticks = inject(TaskTicks);

  readonly task = input.required<Task | TaskDetail>();

  /** Whether the service reports the task as expired. Absent: calculated from the end of the task. */
  readonly isExpired = input<boolean>();

  private readonly now = minutes();
  protected readonly isDone = computed(() => this.ticks.doneOf(this.task()) === '1');
  readonly status = computed(() => this.statusWith(this.task().task_homework_status));
  /** Status of the task itself, whatever the user has handed in. */
  protected readonly general = computed(() => this.statusWith(''));
  protected readonly isAnswered = computed(() => this.status() !== this.general());
  protected readonly isForGroup = computed(() => {
    const task = this.task();
    return 'task_type' in task ? task.task_type === 'homework' : Boolean(task.assigned_to_group_title);
  });
  protected readonly texts = statusTexts;
  protected readonly icons = { done: mdiCheckCircle, open: mdiCheckboxBlankCircleOutline };

  private statusWith(task_homework_status: Task['task_homework_status']) {
    const task = { ...this.task(), done: this.isDone() ? '1' : '0', task_homework_status } as const;
    return getTaskStatus(task, this.now().getTime(), this.isExpired());
  }
}
