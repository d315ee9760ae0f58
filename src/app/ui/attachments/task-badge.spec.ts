/*
 * Checks which text and status a task shows to its author and to everybody else. The clock stands
 * one day before the deadline, so no row can count as expired.
 */
import type { TaskAttachment } from '../../../contract/attachments';
import { readTime } from '../../core/dates';
import { taskBadge } from './task-badge';

it.each([
  { task: { is_admin_author: 1, task_homework_status: '' }, text: 'PHRASE.ANSWER_PENDING' },
  { task: { is_admin_author: 1, task_homework_status: 'SUBMITTED' }, text: 'PHRASE.ANSWER_PENDING' },
  { task: { is_admin_author: 0, task_homework_status: '' }, text: 'PHRASE.ANSWER_PENDING' },
  { task: { is_admin_author: 0, task_homework_status: 'SUBMITTED' }, text: 'PHRASE.ANSWER_SUBMITTED' },
  {
    task: { is_admin_author: 0, task_homework_status: 'CHECKED' },
    text: 'PHRASE.ANSWER_CHECKED',
    status: 'done',
  },
  { task: { is_admin_author: 0, task_homework_status: '', done: '1' }, text: 'VERBS.DONE', status: 'done' },
] as const)('$task shows $text', ({ task, text, ...rest }) => {
  // The row is spread last, so its `done: '1'` replaces the default `'0'`.
  const open = { done: '0', deadline: '2026-03-10 12:00:00', end: '', ...task } as TaskAttachment;
  const badge = taskBadge(open, readTime('2026-03-09 12:00:00').getTime());
  // `rest` holds a `status` only in rows that name one, where it replaces `pending`.
  expect(badge).toEqual({ text, status: 'pending', ...rest });
});
