import { readTime } from '../../core/dates';
import { getTaskStatus } from './task-status';

it.each([
  { done: '0', deadline: '2026-03-10 18:00:00', end: '', status: 'pending' },
  { done: '0', deadline: '2026-03-09 11:59:00', end: '2026-03-20 18:00:00', status: 'expired' },
  { done: '0', deadline: '', end: '2026-03-09 11:59:00', status: 'expired' },
  { done: '0', deadline: '', end: '', status: 'pending' },
  { done: '1', deadline: '2026-03-09 11:59:00', end: '', status: 'done' },
  // Users who have handed in homework see the status of their answer, even after the deadline. The author of the task
  // sees the status of the task.
  { done: '0', end: '2026-03-09 11:59:00', task_homework_status: 'SUBMITTED', status: 'submitted' },
  { done: '0', end: '2026-03-09 11:59:00', task_homework_status: 'CHECKED', status: 'checked' },
  { done: '0', end: '', task_homework_status: 'SUBMITTED', is_admin_author: 1, status: 'pending' },
] as const)(
  'on 9 March at noon, done $done with deadline "$deadline" and end "$end" is $status',
  ({ status, ...task }) => {
    expect(getTaskStatus(task, readTime('2026-03-09 12:00:00').getTime())).toBe(status);
  },
);
