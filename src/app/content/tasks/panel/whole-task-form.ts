import { signal } from '@angular/core';

import type { Task } from '../../../../contract/tasks';
import type { PlanWords } from '../../../core/plan-words';
import { TaskChoices, taskWords } from '../../../stores/task-srv';
import { TaskForm } from '../form/task-form';

export type WholeTaskWords = PlanWords & Required<TaskChoices>;

export const wholeTaskWords = (task: Task): WholeTaskWords => ({
  ...taskWords(task),
  assigned_to: idOf(task.assigned_to),
  responsible: idOf(task.responsible),
  done: task.done,
});

/** Nobody is '', as in the list to choose from. */
const idOf = (person: number): string => (person ? String(person) : '');

/** All that its author can change of a task. */
export class WholeTaskForm extends TaskForm {
  /** Whoever gives it to somebody else need not think of a deadline. */
  override readonly needsEnd = false;
  readonly assignee = signal('');
  readonly responsible = signal('');
  readonly isDone = signal(false);
  /** What it never had is not asked for now. */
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
