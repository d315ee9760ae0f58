import { signal } from '@angular/core';

import type { SavedTask, TaskDetail } from '../../../contract/tasks';
import { TaskForm } from '../../content/tasks/form/task-form';
import { TaskChoices, TaskValues, taskValues } from '../../stores/task-fields';

export type WholeTaskValues = TaskValues & Required<TaskChoices>;

export const wholeTaskValues = (task: SavedTask | TaskDetail): WholeTaskValues => ({
  ...taskValues(task),
  assigned_to: idOf(task.assigned_to),
  responsible: idOf(task.responsible),
  done: task.done,
});

/** Id of a person as a form value, or `''` for nobody. */
const idOf = (person: number): string => (person ? String(person) : '');

/** Form for everything that the author of a task can change. */
export class WholeTaskForm extends TaskForm {
  /** The deadline is optional, so that a task without one can be reassigned. */
  override readonly needsEnd = false;
  readonly assignee = signal('');
  readonly responsible = signal('');
  readonly isDone = signal(false);
  /** An assignee is required only if the task had one before. The same goes for the responsible person. */
  readonly needsAssignee: boolean;
  readonly needsResponsible: boolean;

  constructor(before: WholeTaskValues, values = before) {
    super(before, values);
    this.needsAssignee = before.assigned_to !== '';
    this.needsResponsible = before.responsible !== '';
    this.assignee.set(values.assigned_to);
    this.responsible.set(values.responsible);
    this.isDone.set(values.done === '1');
  }

  override values(): WholeTaskValues {
    return {
      ...super.values(),
      assigned_to: this.assignee(),
      responsible: this.responsible(),
      done: this.isDone() ? '1' : '0',
    };
  }
}
