/*
 * Gives answers the same texts as tasks in the matching state. The `Record` type demands an entry
 * for every `AnswerStatus`.
 */
import type { AnswerStatus } from '../../../../contract/tasks';
import type { TextKey } from '../../../startup/translations';
import { statusTexts } from '../../../ui/attachments/task-status';

export const answerTexts: Record<AnswerStatus, TextKey> = {
  SUBMITTED: statusTexts.submitted,
  CHECKED: statusTexts.checked,
};
