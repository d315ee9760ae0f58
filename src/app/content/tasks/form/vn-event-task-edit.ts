import { ChangeDetectionStrategy, Component, input } from '@angular/core';

import type { TaskAttachments } from '../../../../contract/tasks';
import { VnHomeworkAnswers } from '../homework/vn-homework-answers';
import { VnTaskTick } from '../vn-task-tick';

/** A task in full: who does it, until when, its files. Its author changes it here. */
@Component({
  selector: 'vn-event-task-edit',
  imports: [VnHomeworkAnswers, VnTaskTick],
  template: `
    @if (data(); as data) {
      <vn-task-tick [task]="data.task" />
      <p>{{ data.task.content }}</p>
      @if (data.task.task_type === 'homework') {
        <vn-homework-answers [task]="data.task" />
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnEventTaskEdit {
  readonly data = input<TaskAttachments['attachments']>();
}
