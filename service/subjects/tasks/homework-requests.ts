/*
 * Serves the files of tasks and the answers to homework. Requests with a task id go through
 * `taskFor`, and reading answers also goes through `answersFor`, which narrows them to what the
 * user may see. Handing in and checking both end in `changeAnswers`, which replaces the whole
 * array instead of editing an answer in place. New answers go to the front, and the listing relies
 * on this order to find the newest answer of a student.
 */
import type { TaskAttachments } from '../../../src/contract/tasks';
import { wallClock } from '../../clock';
import { newId } from '../../data/kept';
import { pageOf } from '../../requests/lists';
import { refuse } from '../../requests/refusal';
import type { Requests, SignedInAsk } from '../../requests/serve';
import { takeOver } from '../../storage/uploads';
import { boxWithId } from '../boxes/tree';
import { items } from '../content/data';
import { fileOf } from '../content/documents';
import { groupsWith } from '../groups/membership';
import type { StoredMessage } from '../messages/data';
import { messageWith } from '../messages/reading';
import { checkRoom } from '../messages/writing-rules';
import type { Person } from '../people/data';
import { TaskWithMessage, taskFor } from './asked-task';
import type { StoredAnswer, TaskItem } from './data';
import { answerRecord, taskDetail } from './records';

const LONGEST_COMMENT = 150;

/** Opening tasks, handing in answers to homework, and checking them. */
export const homeworkRequests: Requests = {
  signedIn: {
    'GET tasks/:id/attachments': opened,
    'GET tasks/homework/:id/attachments': opened,

    'GET tasks/homework/:id/answer': ({ user, params, query }) => {
      // Narrowed before `student_id` is applied, so a student who asks for somebody else's answers
      // gets an empty list, not a refusal.
      const answers = answersFor(user, taskFor(user, params.id));
      // A missing id becomes 0 and text that isn't a number becomes NaN. Both are falsy and select
      // the list with one row per student.
      const student = query.student_id === 'current_user' ? user.id : Number(query.student_id ?? 0);
      const of = (id: number) => answers.filter(({ studentId }) => studentId === id);
      // Without a student id, list the newest answer of each student.
      const rows = student ? of(student) : answers.filter((answer) => answer === of(answer.studentId)[0]);
      // The count per student covers all their visible answers, not just the page. If one student
      // handed in 3 answers and another 1, the author gets 2 rows with the counts 3 and 1, and a
      // `total` of 2.
      const items = pageOf(rows, query).map((answer) => answerRecord(answer, of(answer.studentId).length));
      return { items, total: rows.length };
    },

    'GET tasks/homework/:id/download/:answer': ({ user, params }) => {
      // Another student's answer is already filtered out here, so it gets the same refusal as one
      // that doesn't exist.
      const answers = answersFor(user, taskFor(user, params.id));
      return fileOf(answers.find(({ id }) => id === Number(params.answer)) ?? refuseGone());
    },

    'POST tasks/homework/:id/answer': ({ user, params, fields }) => {
      const { task, message } = taskFor(user, params.id);
      // Comes before `takeOver`, so that the upload of a refused person isn't taken over.
      checkMayAnswer(user, task, message);
      const upload = takeOver(`cognito/vn-tasks/${user.id}/`, fields.file_path, fields.file_name);
      // Needs the upload from `takeOver`, but runs before the answer is stored, so a refusal here
      // leaves the homework as it was.
      checkRoom(boxWithId(message.boxId)!, [{ upload }]);
      const answer: StoredAnswer = {
        id: newId(),
        studentId: user.id,
        date: wallClock(Date.now()),
        status: 'SUBMITTED',
        comment: '',
        filename: upload.name,
        upload,
      };
      changeAnswers(task, (answers) => [answer, ...answers]);
    },

    'PUT tasks/homework/answer/:id': ({ user, params, fields }) => {
      const isWanted = ({ id }: StoredAnswer) => id === Number(params.id);
      // The path names only the answer, so the task that holds it has to be searched for among all
      // items.
      const task = items.all.find(
        (item): item is TaskItem => item.type === 'task' && answersOf(item).some(isWanted),
      );
      // An unknown answer gets the same refusal as a wrong author. After this check `task` is
      // defined, because `refuse` never returns.
      if (!task || messageWith(task.messageId)!.authorId !== user.id) {
        refuse(
          'Solo chi ha dato il compito può correggerlo.',
          'Only the person who set the homework can check it.',
        );
      }
      const { status, comment } = fields;
      // A missing comment counts as empty, so saving without one clears an earlier comment.
      const text = String(comment ?? '');
      // Exactly 150 characters still pass. Both statuses are accepted, so a checked answer can be
      // set back to `SUBMITTED`.
      if ((status !== 'SUBMITTED' && status !== 'CHECKED') || text.length > LONGEST_COMMENT) {
        refuse(
          `Scegli uno stato. Il commento può avere al massimo ${LONGEST_COMMENT} caratteri.`,
          `Choose a status. The comment can have at most ${LONGEST_COMMENT} characters.`,
        );
      }
      // The search can't fail, because the task was chosen with the same `isWanted`.
      const checked: StoredAnswer = { ...answersOf(task).find(isWanted)!, status, comment: text };
      changeAnswers(task, (answers) => answers.map((answer) => (isWanted(answer) ? checked : answer)));
      return { status, comment: text };
    },
  },
};

/**
 * Shared by both attachment paths. Files are reduced to id and name, so other stored fields stay
 * out of the answer.
 */
function opened({ user, params }: SignedInAsk): TaskAttachments {
  const { task, message } = taskFor(user, params.id);
  const files = task.files.map(({ id, filename }) => ({ id, filename }));
  return { attachments: { task: taskDetail(task, message, user), files } };
}

const refuseGone = (): never => refuse('Questa risposta non esiste più.', 'This answer no longer exists.');

const answersOf = ({ homework }: TaskItem): readonly StoredAnswer[] => homework?.answers ?? [];

/** The author of the homework sees all answers, and students see their own. */
const answersFor = (user: Person, { task, message }: TaskWithMessage): readonly StoredAnswer[] =>
  answersOf(task).filter(({ studentId }) => studentId === user.id || message.authorId === user.id);

/** Students may hand in as often as they like, even after an answer has been checked. */
function checkMayAnswer(user: Person, task: TaskItem, { boxId, authorId }: StoredMessage): void {
  // Without homework the group id is undefined and matches no group, so an ordinary task is
  // refused too. The author is refused even as a member of the group.
  const isStudent = groupsWith(user, boxId).some(({ id }) => id === task.homework?.groupId);
  if (!isStudent || authorId === user.id) {
    refuse('Questo compito non è assegnato a te.', "This homework isn't assigned to you.");
  }
}

/**
 * `change` gets the current array and has to return a new one. For a task without homework it
 * isn't called, and `homework` stays undefined.
 */
function changeAnswers(
  task: TaskItem,
  change: (answers: readonly StoredAnswer[]) => readonly StoredAnswer[],
): void {
  const { homework } = task;
  items.change(task, { homework: homework && { ...homework, answers: change(homework.answers) } });
}
