/*
 * Shows a task in the viewer and switches between its details and a form. `task` follows the
 * input, and `PlanEditing` runs the form with the functions passed here for reading, finding,
 * saving and leaving. `isEditing` decides which of the two is seen, and it starts as true if the
 * author has left unsaved changes.
 */
import { ChangeDetectionStrategy, Component, OnInit, computed, inject, input, signal } from '@angular/core';
import { mdiPencilOutline } from '@mdi/js';

import { Auth } from '../../../session/auth';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { taskLabels, taskValues } from '../../../stores/task-fields';
import { TaskSrv } from '../../../stores/task-srv';
import { VnDialog } from '../../../ui/dialogs/vn-dialog';
import { VnTakeFocus } from '../../../ui/dialogs/vn-take-focus';
import { VnEditing } from '../../../ui/forms/vn-editing';
import { VnPlan } from '../../../ui/plan/vn-plan';
import { VnTaskTick } from '../../../ui/tasks/vn-task-tick';
import { CapitalPipe } from '../../../ui/text/capital-pipe';
import { VnIcon } from '../../../ui/vn-icon';
import { PlanEditing } from '../../plan-editing';
import type { WholeTask } from '../follow-task';
import { VnHomeworkAnswers } from '../homework/vn-homework-answers';
import { TaskForm } from './task-form';
import { VnTaskFacts } from './vn-task-facts';

/** Details of a task in the viewer. Its author can edit the task here. */
@Component({
  selector: 'vn-event-task-edit',
  imports: [
    CapitalPipe,
    TranslatePipe,
    VnEditing,
    VnTakeFocus,
    VnHomeworkAnswers,
    VnIcon,
    VnPlan,
    VnTaskFacts,
    VnTaskTick,
  ],
  templateUrl: './vn-event-task-edit.html',
  styleUrls: ['../../viewer/sheet.scss', './vn-event-task-edit.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnEventTaskEdit implements OnInit {
  private readonly dialog = inject<VnDialog<unknown>>(VnDialog);
  private readonly taskSrv = inject(TaskSrv);
  private readonly user = inject(Auth).user;

  readonly data = input.required<WholeTask>();
  /** Id of the box that the task was sent to. */
  readonly box = input<number>();

  protected readonly task = computed(() => this.data().task);
  protected readonly isEditable = computed(() => this.user()?.id === this.task().author);
  protected readonly isEditing = signal(false);
  /**
   * Takes functions, since the required input has no value yet while fields are initialised;
   * reading it then would throw.
   */
  protected readonly editing = new PlanEditing(TaskForm, {
    // Contains the id, for example "task 7", so that unsaved changes to one task don't turn up in
    // another.
    key: () => `task ${this.task().id}`,
    record: () => taskValues(this.task()),
    labels: taskLabels,
    // Converted like `record`, so that the task as found now can be compared with the one in the
    // form.
    find: async () => taskValues(await this.taskSrv.find(this.task().id)),
    change: (before, after) => this.taskSrv.change(this.task().id, before, after),
    // Saving closes the whole dialog, while leaving without saving only returns to the details.
    leave: (isSaved) => (isSaved ? this.dialog.close() : this.isEditing.set(false)),
  });
  protected readonly pencil = mdiPencilOutline;

  /**
   * By now the inputs are set, which they aren't in the constructor. Kept changes alone don't open
   * the form: the user must also be the author.
   */
  ngOnInit(): void {
    this.isEditing.set(this.isEditable() && this.editing.unsaved.areKept());
  }
}
