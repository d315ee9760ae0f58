import type { SavedTask, Task, TaskDetail } from '../../contract/tasks';
import type { FieldLabels } from '../core/field-labels';
import { PlanValues, eventLabels, planValues } from '../core/plan-values';
import type { Defaults } from '../session/with-defaults';

const anyTask = {
  id: 0,
  title: '',
  start: '',
  done: '0',
  doneby_name: '',
  author: Number,
  assigned_to: 0,
  responsible: 0,
} as const;

/** Default values for empty fields of a task after a change, in a list, and when it is opened. */
export const savedTaskDefaults = { ...anyTask, objname: '', text: '', end: '' } satisfies Defaults<SavedTask>;
export const taskDefaults = {
  ...savedTaskDefaults,
  reply_total: 0,
  answer_total: 0,
} satisfies Defaults<Task>;
export const taskDetailDefaults = {
  ...anyTask,
  content: '',
  deadline: '',
  assigned_to_name: '',
  assigned_to_group: Number,
  responsible_name: '',
} satisfies Defaults<TaskDetail>;

/** What the author of a task can edit, as the form has it. */
export type TaskValues = PlanValues;

/** Description and deadline have different names in lists and in an opened task. A response may contain both. */
type NamedEitherWay = Pick<Task, 'title' | 'start'> &
  Partial<Pick<Task, 'text' | 'end'> & Pick<TaskDetail, 'content' | 'deadline'>>;

export const taskValues = ({ title, start, text = '', end = '', ...opened }: NamedEitherWay): TaskValues =>
  planValues(title, opened.content ?? text, start, opened.deadline ?? end);

export const taskLabels: FieldLabels<TaskValues> = {
  ...eventLabels,
  title: 'PHRASE.TASK_NAME',
  end: 'MISC.TASK_END',
};

/** Fields that can be changed together with the texts and dates of a task. All of them are sent as strings. */
export type TaskChoices = Partial<Record<'assigned_to' | 'responsible' | 'done', string>>;
