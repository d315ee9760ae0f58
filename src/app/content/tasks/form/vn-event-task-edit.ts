import { ChangeDetectionStrategy, Component, input } from '@angular/core';

import type { TaskAttachments } from '../../../../contract/tasks';
import { VnHomeworkAnswers } from '../homework/vn-homework-answers';
import { VnTaskTick } from '../vn-task-tick';
import { VnTaskFacts } from './vn-task-facts';

/** A task in full: who does it, until when, its files. Its author changes it here. */
@Component({
  selector: 'vn-event-task-edit',
  imports: [VnHomeworkAnswers, VnTaskFacts, VnTaskTick],
  templateUrl: './vn-event-task-edit.html',
  styleUrl: './vn-event-task-edit.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnEventTaskEdit {
  readonly data = input.required<TaskAttachments['attachments']>();
}
