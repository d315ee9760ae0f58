import type { Task, TaskDetail } from '../../contract/tasks';
import type { FieldLabels } from '../core/field-labels';
import { PlanWords, eventLabels, planWords } from '../core/plan-words';
import type { Blank } from '../session/filled';

/** Default values for fields of a task that the service may leave out. */
export const blankTask = {
  id: 0,
  objname: '',
  title: '',
  text: '',
  start: '',
  end: '',
  done: '0',
  doneby_name: '',
  reply_total: 0,
  answer_total: 0,
  author: Number,
  assigned_to: 0,
  responsible: 0,
} satisfies Blank<Task>;

/** The same for a task with all of its details. */
export const blankTaskDetail = {
  ...blankTask,
  content: '',
  deadline: '',
  assigned_to_group: Number,
} satisfies Blank<TaskDetail>;

/** What the author of a task can edit, as the form has it. */
export type TaskWords = PlanWords;

export const taskWords = ({ title, text, start, end }: Task): TaskWords => planWords(title, text, start, end);

export const taskLabels: FieldLabels<TaskWords> = {
  ...eventLabels,
  title: 'PHRASE.TASK_NAME',
  end: 'MISC.TASK_END',
};

/** Fields that can be changed together with the texts and dates of a task. All of them are sent as strings. */
export type TaskChoices = Partial<Record<'assigned_to' | 'responsible' | 'done', string>>;
