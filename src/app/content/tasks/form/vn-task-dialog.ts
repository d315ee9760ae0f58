import {
  ChangeDetectionStrategy,
  Component,
  OnInit,
  inject,
  input,
  linkedSignal,
  output,
} from '@angular/core';

import type { TaskAnswer, TaskAttachments } from '../../../../contract/tasks';
import { Loading } from '../../../core/loading';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { AttachmentsService } from '../../../stores/attachments-service';
import { VnDialog } from '../../../ui/dialogs/vn-dialog';
import { VnTaskTick } from '../../../ui/tasks/vn-task-tick';
import { VnLoading } from '../../../ui/vn-loading';
import { followTask } from '../follow-task';
import { VnHomeworkAnswers } from '../homework/vn-homework-answers';
import { VnTaskFacts } from './vn-task-facts';

/**
 * Details of a task, for users who open its URL. They can mark it as done and hand in homework here, but not edit it.
 */
@Component({
  selector: 'vn-task-dialog, vn-task-dialog-component',
  imports: [TranslatePipe, VnDialog, VnHomeworkAnswers, VnLoading, VnTaskFacts, VnTaskTick],
  template: `
    <vn-dialog
      closable
      large
      [heading]="shown()?.task?.title || ('MISC.TASK_DETAIL' | translate)"
      (closed)="closed.emit(true)"
    >
      @if (shown(); as data) {
        <div><vn-task-tick [task]="data.task" /></div>
        <vn-task-facts [data]="data" />
        @if (data.task.task_type === 'homework') {
          <vn-homework-answers [task]="data.task" [first]="student()" />
        }
      } @else {
        <vn-loading [hasOtherWay]="true" [of]="loading" />
      }
    </vn-dialog>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnTaskDialog implements OnInit {
  private readonly attachmentsService = inject(AttachmentsService);

  readonly taskId = input.required<number>();
  /** The student whose homework answers a teacher sees first. Absent: the list of all students. */
  readonly student = input<TaskAnswer>();
  /** Emits when the user closes the dialog, not when another page replaces it. */
  readonly closed = output<true>();

  protected readonly loading = new Loading<TaskAttachments>();
  protected readonly shown = linkedSignal(() => this.loading.answer()?.attachments);

  constructor() {
    followTask(this.shown);
  }

  ngOnInit(): void {
    void this.loading.ask(() => this.attachmentsService.getTaskAttachments(this.taskId()));
  }
}
