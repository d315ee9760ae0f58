import type { TaskAttachment } from '../../../contract/attachments';
import type { TextKey } from '../../startup/translations';
import { getTaskStatus } from './task-status';

interface TaskBadge {
  text: TextKey;
  isChecked: boolean;
}

const statuses: Record<ReturnType<typeof getTaskStatus>, TaskBadge> = {
  done: { text: 'VERBS.DONE', isChecked: true },
  expired: { text: 'INSIDE_PAGE.APP_FILTERS.EXPIRED', isChecked: false },
  pending: { text: 'PHRASE.ANSWER_PENDING', isChecked: false },
};

const answers: Record<TaskAttachment['task_homework_status'], TaskBadge | undefined> = {
  '': undefined,
  SUBMITTED: { text: 'PHRASE.ANSWER_SUBMITTED', isChecked: false },
  CHECKED: { text: 'PHRASE.ANSWER_CHECKED', isChecked: true },
};

/** How far the answer is that the reader gave to a homework. Its teacher gives none. */
export function answerBadge(task: TaskAttachment): TaskBadge | undefined {
  return task.is_admin_author === 0 ? answers[task.task_homework_status] : undefined;
}

/** How far the task is: for whoever has answered, the answer; for everybody else, the whole. */
export function taskBadge(task: TaskAttachment, now = Date.now()): TaskBadge {
  return answerBadge(task) ?? statuses[getTaskStatus(task, now)];
}
