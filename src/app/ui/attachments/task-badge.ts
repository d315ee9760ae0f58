import type { TaskAttachment } from '../../../contract/attachments';
import type { TextKey } from '../../startup/translations';
import { getTaskStatus } from './task-status';

type TaskStatus = ReturnType<typeof getTaskStatus>;

interface TaskBadge {
  text: TextKey;
  status: TaskStatus;
}

const statuses: Record<TaskStatus, TaskBadge> = {
  done: { text: 'VERBS.DONE', status: 'done' },
  expired: { text: 'INSIDE_PAGE.APP_FILTERS.EXPIRED', status: 'expired' },
  pending: { text: 'PHRASE.ANSWER_PENDING', status: 'pending' },
};

const answers: Record<TaskAttachment['task_homework_status'], TaskBadge | undefined> = {
  '': undefined,
  SUBMITTED: { text: 'PHRASE.ANSWER_SUBMITTED', status: 'pending' },
  CHECKED: { text: 'PHRASE.ANSWER_CHECKED', status: 'done' },
};

/** How far the answer is that the reader gave to a homework. Its teacher gives none. */
export function answerBadge(task: TaskAttachment): TaskBadge | undefined {
  return task.is_admin_author === 0 ? answers[task.task_homework_status] : undefined;
}

/** How far the task is: for whoever has answered, the answer; for everybody else, the whole. */
export function taskBadge(task: TaskAttachment, now = Date.now()): TaskBadge {
  return answerBadge(task) ?? statuses[getTaskStatus(task, now)];
}
