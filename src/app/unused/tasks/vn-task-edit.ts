/*
 * Lets the user edit a whole task in a dialog whose form is run by a `PlanEditing`. That object
 * gets its first values from the `task` input, while its `find` rereads the task through
 * `TaskKeeping` and keeps the result in `latest`. The computed signals prefer `latest` and fall
 * back to the input, so the group, the roles and the people on offer update once a fresh copy
 * arrives. The candidates for both roles are requested separately, when the component is
 * initialized.
 */
import {
  ChangeDetectionStrategy,
  Component,
  OnInit,
  computed,
  inject,
  input,
  output,
  signal,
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
import { OfferedPerson, VnPersonOptions } from '../../ui/forms/vn-person-options';
import { VnTick } from '../../ui/forms/vn-tick';
import { VnPlan } from '../../ui/plan/vn-plan';
import { VnLoading } from '../../ui/vn-loading';
import { TaskKeeping } from './task-keeping';
import { WholeTaskForm, wholeTaskValues } from './whole-task-form';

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
  private readonly latest = signal<TaskDetail | undefined>(undefined);
  protected readonly editing = new PlanEditing(WholeTaskForm, {
    // Contains the id, so that two tasks never share a key.
    key: () => `whole task ${this.task().id}`,
    record: () => wholeTaskValues(this.task()),
    labels: {
      ...taskLabels,
      assigned_to: 'PHRASE.ASSIGNED_TO',
      responsible: 'PHRASE.RESPONSIBLE',
      done: 'MISC.TASK_COMPLETED',
    },
    // Each read also refreshes `latest`. If it only returned the values, `isHomework`, `group` and
    // `offered` would stay with what the input says.
    find: async () => {
      const task = await this.taskKeeping.find(this.task().id);
      this.latest.set(task);
      return wholeTaskValues(task);
    },
    isGone: () => this.taskKeeping.dropIfGone(this.task()),
    change: (before, after) => this.taskKeeping.change(this.task().id, before, after),
  });
  /** Whether the task is homework, which belongs to a group and can't be reassigned. */
  protected readonly isHomework = computed(() => {
    const latest = this.latest();
    // Before the first read, a group title in the input is taken as the sign of homework.
    // Afterwards `task_type` alone decides.
    return latest ? latest.task_type === 'homework' : Boolean(this.task().assigned_to_group_title);
  });
  protected readonly group = computed(
    () => this.latest()?.assigned_to_name ?? this.task().assigned_to_group_title,
  );
  /**
   * Hands over the signals `assignee` and `responsible` themselves rather than their values, so
   * choosing a person doesn't recompute this list.
   */
  protected readonly roles = computed(() => {
    const form = this.editing.form();
    const roles = [
      {
        label: 'PHRASE.ASSIGNED_TO',
        chosen: form.assignee,
        isNeeded: form.needsAssignee,
        people: this.offered('assigned_to'),
      },
      {
        label: 'PHRASE.RESPONSIBLE',
        chosen: form.responsible,
        isNeeded: form.needsResponsible,
        people: this.offered('responsible'),
      },
    ] as const;
    // Relies on the order above: without its first entry, only the responsible person is left for
    // homework.
    return this.isHomework() ? roles.slice(1) : roles;
  });

  ngOnInit(): void {
    // Waits for this hook because a required input has no value while the fields are initialized,
    // and reading it then would throw.
    void this.people.ask(() => this.taskKeeping.getPeople(this.task().objid));
  }

  /** People who can be chosen for a role. Whoever has the role now is included, even after leaving the box. */
  private offered(role: 'assigned_to' | 'responsible') {
    // Copied, since people are added below and both roles start from the same loaded list. Without
    // an answer the list starts empty, but still gets the current holders.
    const people: OfferedPerson[] = [...(this.people.answer() ?? [])];
    const latest = this.latest();
    // After a reassignment the input and `latest` can name different people, and then both are
    // offered. An id of 0 in `latest` adds nobody.
    const others = [
      this.task()[`${role}_detail`],
      latest?.[role] ? { idu: latest[role], name: latest[`${role}_name`] } : undefined,
    ];
    for (const person of others) {
      // Checks the growing list, so nobody is added twice. With readers 3 and 5, and 8 as the
      // holder in both sources, the result is 3, 5, 8.
      if (person && !people.some(({ idu }) => idu === person.idu)) {
        people.push(person);
      }
    }
    return people;
  }
}
