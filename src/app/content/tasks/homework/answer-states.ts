import type { AnswerStatus } from '../../../../contract/tasks';
import type { TaskStatus } from '../../../ui/attachments/task-status';

/** Answers are shown in the words and colours of tasks. */
export const answerStates: Record<AnswerStatus, TaskStatus> = { SUBMITTED: 'submitted', CHECKED: 'checked' };
