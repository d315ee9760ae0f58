import { ChangeDetectionStrategy, Component, OnInit, computed, inject, input } from '@angular/core';
import { mdiPencilOutline } from '@mdi/js';

import { sameId } from '../../../core/ids';
import { Auth } from '../../../session/auth';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { TaskSrv, taskWords } from '../../../stores/task-srv';
import { VnDialog } from '../../../ui/dialogs/vn-dialog';
import { VnHoldFocus } from '../../../ui/dialogs/vn-hold-focus';
import { VnForm } from '../../../ui/forms/vn-form';
import { VnSaveBar } from '../../../ui/forms/vn-save-bar';
import { VnPlan } from '../../../ui/plan/vn-plan';
import { VnTaskTick } from '../../../ui/tasks/vn-task-tick';
import { CapitalPipe } from '../../../ui/text/capital-pipe';
import { VnIcon } from '../../../ui/vn-icon';
import { PlanEditing } from '../../plan-editing';
import type { PlanForm } from '../../plan-form';
import type { WholeTask } from '../follow-task';
import { VnHomeworkAnswers } from '../homework/vn-homework-answers';
import { TaskForm } from './task-form';
import { VnTaskFacts } from './vn-task-facts';

/** A task in full: who does it, until when, its files. Its author changes it here. */
@Component({
  selector: 'vn-event-task-edit',
  imports: [
    CapitalPipe,
    TranslatePipe,
    VnForm,
    VnHoldFocus,
    VnHomeworkAnswers,
    VnIcon,
    VnPlan,
    VnSaveBar,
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

  protected readonly task = computed(() => this.data().task);
  protected readonly isEditable = computed(() => sameId(this.user()?.id, this.task().author));
  protected readonly editing = new PlanEditing({
    name: () => `task ${this.task().id}`,
    words: () => taskWords(this.task()),
    find: async () => taskWords(await this.taskSrv.find(this.task().id)),
    form: TaskForm,
    change: (before, after) => this.taskSrv.change(this.task().id, before, after),
  });
  protected readonly pencil = mdiPencilOutline;
  /** Asked before the dialog around it is closed. */
  readonly unsaved = this.editing.unsaved;

  ngOnInit(): void {
    if (this.isEditable()) {
      this.editing.goOn();
    }
  }

  protected async save(form: PlanForm): Promise<void> {
    if (await this.editing.save(form)) {
      this.dialog.close();
    }
  }
}
