/*
 * Updates a task from whichever fields were sent and answers with the saved record. The handler
 * finds the task, lets `edited` build a changed copy if more than the tick was sent, puts `doneBy`
 * on top and stores the result once. All checks come before that single store, so a refused
 * request changes nothing.
 */
import { required } from '../../requests/fields';
import { refuse } from '../../requests/refusal';
import type { Requests, SignedInAsk } from '../../requests/serve';
import { moment, recipient, studentGroup } from '../content/companions';
import { items } from '../content/data';
import type { StoredMessage } from '../messages/data';
import { recipientsOf } from '../messages/reading';
import type { Person } from '../people/data';
import { taskFor } from './asked-task';
import type { TaskItem } from './data';
import { savedTask } from './records';

export const taskRequests: Requests = {
  signedIn: {
    // Everybody who can see a task may mark it as done. Only its author may change anything else.
    'POST task/taskUpdate update': ({ user, fields }) => {
      const { task, message } = taskFor(user, fields.msgid);
      const { done } = fields;
      // The names decide, not the values: sending an unchanged `title` already requires the
      // author.
      const ticksOnly = Object.keys(fields).every((name) => ['action', 'msgid', 'done'].includes(name));
      const changedTask = ticksOnly ? task : edited(user, task, message, fields);
      // Ticking a task again keeps the first person: if 7 has done it and 9 sends 1, it stays 7.
      // Sending 0 clears the person, and leaving `done` out changes nothing.
      const doneBy = done === undefined ? task.doneBy : Number(done) ? (task.doneBy ?? user.id) : undefined;
      const after: TaskItem = { ...changedTask, doneBy };
      items.change(task, after);
      return [savedTask(after, message, user)];
    },
  },
};

/** Applies the changes of an author to a task. Fields that are not sent stay as they are. */
function edited(
  user: Person,
  task: TaskItem,
  message: StoredMessage,
  fields: SignedInAsk['fields'],
): TaskItem {
  if (message.authorId !== user.id) {
    refuse(
      'Solo chi ha creato il task può modificarlo. Tu puoi segnarlo come completato.',
      'Only the person who created the task can edit it. You can mark it as completed.',
    );
  }
  // The defaults apply to undefined only, so an empty `text` does clear the stored one.
  const { title = task.title, text = task.text, start, end, assigned_to, responsible } = fields;
  const sent = { author: user, groups: recipientsOf(message) };
  // People who are already assigned to the task may stay, even if they have left the groups.
  const person = (id: unknown, before?: number) =>
    id === undefined || Number(id) === before ? before : recipient(id, sent);
  const after: TaskItem = {
    ...task,
    title: required(title, 'Inserisci un titolo.', 'Enter a title.').trim(),
    text: String(text ?? ''),
    start: start === undefined ? task.start : moment(start),
    end: end === undefined ? task.end : moment(end),
    responsible: person(responsible, task.responsible),
  };
  // Checks the merged values, so a new end is also measured against a stored start. Equal times
  // pass, and an empty start or end skips the check.
  if (after.start && after.end && after.start > after.end) {
    refuse('Il task non può scadere prima di iniziare.', "The task can't be due before it starts.");
  }
  const { homework } = task;
  if (!homework) {
    return { ...after, assignedTo: person(assigned_to, task.assignedTo) };
  }
  // For homework, `assigned_to` is the id of a group, not of a person. Sending the current group
  // skips `studentGroup`, and the answers are kept even when the group changes.
  const groupId =
    assigned_to === undefined || Number(assigned_to) === homework.groupId
      ? homework.groupId
      : studentGroup(assigned_to, sent);
  return { ...after, homework: { ...homework, groupId } };
}
