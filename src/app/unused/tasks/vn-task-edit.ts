import {
  ChangeDetectionStrategy,
  Component,
  OnInit,
  computed,
  inject,
  input,
  linkedSignal,
  output,
} from '@angular/core';

import type { Member } from '../../../contract/people';
import type { Task, TaskDetail } from '../../../contract/tasks';
import { PlanEditing } from '../../content/plan-editing';
import { Loading } from '../../core/loading';
import { TranslatePipe } from '../../startup/translate-pipe';
import { taskLabels } from '../../stores/task-fields';
import { VnDialog } from '../../ui/dialogs/vn-dialog';
import { VnControl } from '../../ui/forms/vn-control';
import { VnEditing } from '../../ui/forms/vn-editing';
import { VnField } from '../../ui/forms/vn-field';
import { VnPersonOptions } from '../../ui/forms/vn-person-options';
import { VnTick } from '../../ui/forms/vn-tick';
import { VnPlan } from '../../ui/plan/vn-plan';
import { VnLoading } from '../../ui/vn-loading';
import { TaskKeeping } from './task-keeping';
import { WholeTaskForm, wholeTaskWords } from './whole-task-form';

/** Dialog for editing a whole task: text, dates, people, and whether it is done. */
@Component({
  selector: 'vn-task-edit',
  imports: [
    TranslatePipe,
    VnControl,
    VnDialog,
    VnEditing,
    VnField,
    VnLoading,
    VnPersonOptions,
    VnPlan,
    VnTick,
  ],
  templateUrl: './vn-task-edit.html',
  styleUrl: './vn-task-edit.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnTaskEdit implements OnInit {
  private readonly taskKeeping = inject(TaskKeeping);

  readonly task = input.required<Task>();
  readonly closed = output<unknown>();

  protected readonly people = new Loading<readonly Member[]>();
  /** The task as last read from the service, since another user may have reassigned it. */
  private readonly known = linkedSignal<Task & Partial<TaskDetail>>(() => this.task());
  protected readonly editing = new PlanEditing(WholeTaskForm, {
    key: () => `whole task ${this.task().id}`,
    thing: () => wholeTaskWords(this.task()),
    labels: {
      ...taskLabels,
      assigned_to: 'PHRASE.ASSIGNED_TO',
      responsible: 'PHRASE.RESPONSIBLE',
      done: 'MISC.TASK_COMPLETED',
    },
    find: async () => {
      const task = await this.taskKeeping.find(this.task().id);
      this.known.set(task);
      return wholeTaskWords(task);
    },
    isGone: () => this.taskKeeping.dropIfGone(this.task()),
    change: (before, after) => this.taskKeeping.change(this.task().id, before, after),
  });
  protected readonly group = computed(() => this.known().assigned_to_group_title);
  /**
   * Whether the task is homework, which belongs to a group and can't be reassigned. Either field may be missing: a task
   * from a list has no `task_type`, and the group may have been deleted.
   */
  protected readonly isHomework = computed(
    () => this.group() !== '' || this.known().task_type === 'homework',
  );
  protected readonly roles = computed(() => {
    const form = this.editing.form();
    const roles = [
      {
        label: 'PHRASE.ASSIGNED_TO',
        chosen: form.assignee,
        isNeeded: form.needsAssignee,
        people: this.offered('assigned_to_detail'),
      },
      {
        label: 'PHRASE.RESPONSIBLE',
        chosen: form.responsible,
        isNeeded: form.needsResponsible,
        people: this.offered('responsible_detail'),
      },
    ] as const;
    return this.isHomework() ? roles.slice(1) : roles;
  });

  ngOnInit(): void {
    void this.people.ask(() => this.taskKeeping.getPeople(this.task().objid));
  }

  /** People who can be chosen for a role. Whoever has the role now is included, even after leaving the box. */
  private offered(role: 'assigned_to_detail' | 'responsible_detail') {
    const people: Pick<Member, 'idu' | 'name' | 'surname'>[] = [...(this.people.answer() ?? [])];
    for (const { [role]: person } of [this.task(), this.known()]) {
      if (person && !people.some(({ idu }) => idu === person.idu)) {
        people.push(person);
      }
    }
    return people;
  }
}
