/*
 * Shows one task as a card with its title, place, times and a tick. Clicking the title opens it
 * through InFull, which gets just the id, type and box of the task. Whether it is marked as
 * expired depends on its `undone` field, not on the times shown here.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';

import type { Task } from '../../../contract/tasks';
import { formatPunctually } from '../../core/dates';
import { minutes } from '../../core/minutes';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { InFull } from '../../ui/attachments/in-full';
import { VnTaskTick } from '../../ui/tasks/vn-task-tick';
import { VnPlaceLink } from '../../ui/vn-place-link';

/** Card of a task, with its start, its deadline and a checkbox. */
@Component({
  selector: 'vn-latest-task',
  imports: [TranslatePipe, VnPlaceLink, VnTaskTick],
  template: `
    <button
      type="button"
      class="vn-plain name"
      [title]="task().title"
      (click)="inFull.show({ id: task().id, type: 'task', objid: task().objid })"
    >
      <span>{{ task().title || ('MISC.UNTITLED' | translate) }}</span>
    </button>
    <vn-place-link [of]="task()" />
    <dl>
      @for (time of times(); track time.label) {
        <dt>{{ time.label | translate }}</dt>
        <dd>{{ time.at }}</dd>
      }
    </dl>
    <vn-task-tick [task]="task()" [isExpired]="task().undone === '1'" />
  `,
  styleUrls: ['./card.scss', './vn-latest-task.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnLatestTask {
  protected readonly inFull = inject(InFull);
  private readonly lang = inject(Translations).lang;
  private readonly now = minutes();

  readonly task = input.required<Task>();

  /**
   * Follows the task, the language and the current minute, as the wording of a time is given all
   * three.
   */
  protected readonly times = computed(() => {
    const { start, end } = this.task();
    const at = (time: string) => formatPunctually(time, this.lang(), this.now().getTime());
    // Times without a text are left out, so a task with only a deadline gets one row. The template
    // tracks rows by label, so labels must differ.
    return (
      [
        { label: 'MISC.START', at: at(start) },
        { label: 'PHRASE.DEADLINE', at: at(end) },
      ] as const
    ).filter((time) => time.at);
  });
}
