import type { TaskAttachment } from '../../../contract/attachments';
import type { AnswerStatus } from '../../../contract/tasks';
import { readTime } from '../../core/dates';
import type { TextKey } from '../../startup/translations';

type TaskStatus = 'done' | 'expired' | 'pending' | 'submitted' | 'checked';

type TaskProgress = Pick<TaskAttachment, 'done'> &
  Partial<Pick<TaskAttachment, 'deadline' | 'end' | 'task_homework_status' | 'is_admin_author'>>;

export const statusTexts: Record<TaskStatus, TextKey> = {
  done: 'VERBS.DONE',
  expired: 'INSIDE_PAGE.APP_FILTERS.EXPIRED',
  pending: 'PHRASE.ANSWER_PENDING',
  submitted: 'PHRASE.ANSWER_SUBMITTED',
  checked: 'PHRASE.ANSWER_CHECKED',
};

export const answerStates: Record<AnswerStatus, TaskStatus> = { SUBMITTED: 'submitted', CHECKED: 'checked' };

/**
 * Converts the status of handed-in homework. If the service sends an unknown status, the homework counts as submitted.
 */
export const stateOf = (answer: AnswerStatus): TaskStatus => answerStates[answer] ?? 'submitted';

/**
 * Returns the status of a task. Users who have handed in homework get the status of their answer instead. Some records
 * have a `deadline`, others only an `end`.
 */
export function getTaskStatus(
  task: TaskProgress,
  now: number,
  // A task without a date never expires.
  isExpired = now > readTime(task.deadline || task.end || '').getTime(),
): TaskStatus {
  const { done, task_homework_status, is_admin_author } = task;
  if (task_homework_status && is_admin_author !== 1) {
    return stateOf(task_homework_status);
  }
  if (done === '1') {
    return 'done';
  }
  return isExpired ? 'expired' : 'pending';
}
