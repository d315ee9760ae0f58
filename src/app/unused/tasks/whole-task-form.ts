import { signal } from '@angular/core';

import type { SavedTask, TaskDetail } from '../../../contract/tasks';
import { TaskForm } from '../../content/tasks/form/task-form';
import { TaskChoices, TaskWords, taskWords } from '../../stores/task-fields';

export type WholeTaskWords = TaskWords & Required<TaskChoices>;

export const wholeTaskWords = (task: SavedTask | TaskDetail): WholeTaskWords => ({
  ...taskWords(task),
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

  constructor(before: WholeTaskWords, words = before) {
    super(before, words);
    this.needsAssignee = before.assigned_to !== '';
    this.needsResponsible = before.responsible !== '';
    this.assignee.set(words.assigned_to);
    this.responsible.set(words.responsible);
    this.isDone.set(words.done === '1');
  }

  override words(): WholeTaskWords {
    return {
      ...super.words(),
      assigned_to: this.assignee(),
      responsible: this.responsible(),
      done: this.isDone() ? '1' : '0',
    };
  }
}
