import type { TaskAttachment } from '../../../src/contract/attachments';
import type { SavedTask, Task, TaskAnswer, TaskDetail, TaskPerson } from '../../../src/contract/tasks';
import { wallClock } from '../../clock';
import { bit } from '../../requests/bit';
import type { StoredItem } from '../content/data';
import { origin } from '../content/origin';
import { groups } from '../groups/data';
import type { StoredMessage } from '../messages/data';
import { Person, personWithId } from '../people/data';
import type { StoredAnswer, StoredTask } from './data';

export type TaskItem = Extract<StoredItem, StoredTask>;

/** Record of a task as an attachment of a message. */
export function taskAttachment(task: TaskItem, message: StoredMessage, reader: Person): TaskAttachment {
  const { type, id, title, start, end, files, doneBy } = task;
  return {
    type,
    id,
    title,
    link: '',
    start,
    deadline: end,
    end,
    done: bit(doneBy !== undefined),
    doneby_name: fullName(doneBy),
    ...involved(task, message, reader),
    task_attachment: files.length > 0,
  };
}

/** Record of a task that was changed. */
export function savedTask(task: TaskItem, message: StoredMessage, reader: Person): SavedTask {
  const { objid, objname } = origin(message, reader);
  return {
    ...anyTask(task, message, reader),
    objid,
    objname,
    text: task.text,
    end: task.end,
    undone: bit(isOver(task)),
    assigned_to_detail: taskPerson(task.assignedTo),
    responsible_detail: taskPerson(task.responsible),
  };
}

/** Record of a task in the list of its box. */
export function taskRecord(task: TaskItem, message: StoredMessage, reader: Person): Task {
  const { objtype, edit } = origin(message, reader);
  return {
    ...savedTask(task, message, reader),
    objtype,
    edit,
    assigned_to_group_title: groupName(task.homework?.groupId),
    is_attachment: task.files.length > 0,
    reply_total: message.replies.length,
    answer_total: task.homework?.answers.length ?? 0,
  };
}

/** Record of a task that is opened. */
export const taskDetail = (task: TaskItem, message: StoredMessage, reader: Person): TaskDetail => ({
  ...anyTask(task, message, reader),
  ...involved(task, message, reader),
  content: task.text,
  deadline: task.end,
  assigned_to_group: task.homework?.groupId,
});

/** Fields that all records of a task have in common. */
const anyTask = (task: TaskItem, message: StoredMessage, reader: Person) => ({
  id: task.id,
  title: task.title,
  start: task.start,
  done: bit(task.doneBy !== undefined),
  doneby_name: fullName(task.doneBy),
  author: message.authorId,
  assigned_to: task.assignedTo ?? 0,
  responsible: task.responsible ?? 0,
  task_homework_status: answerStatus(task, reader),
});

/** `total` is the number of answers that the student has handed in for this homework. */
export function answerRecord(answer: StoredAnswer, total: number): TaskAnswer {
  const { id, studentId, status, comment, date } = answer;
  return {
    id,
    user_id: studentId,
    status,
    comment,
    created_on: date,
    submitted_by: fullName(studentId),
    submitted_by_image: personWithId(studentId).image,
    total_answers: total,
  };
}

/** States of a task, by the names that the filters of the task list use. */
export const taskStates = ['expired', 'completed', 'pending'] as const;

/**
 * State of a task for the reader. Homework that was handed in is pending until it is checked, even after the deadline.
 */
export function taskState(task: TaskItem, reader: Person): (typeof taskStates)[number] {
  const answered = answerStatus(task, reader);
  if (answered !== 'SUBMITTED' && (answered === 'CHECKED' || task.doneBy !== undefined)) {
    return 'completed';
  }
  return answered || !isOver(task) ? 'pending' : 'expired';
}

/** Names of the people involved in a task, by the request parameter that filters tasks by them. */
export const peopleOfTask: Record<string, (task: TaskItem) => string> = {
  query_responsible: ({ responsible }) => fullName(responsible),
  query_assignee: assigneeName,
  query_doneby: ({ doneBy }) => fullName(doneBy),
};

/** People involved in a task, and the reader's part in it. */
function involved(task: StoredTask, message: StoredMessage, reader: Person) {
  return {
    assigned_to_name: assigneeName(task),
    responsible_name: fullName(task.responsible),
    task_type: task.homework ? 'homework' : 'tasks',
    task_homework_status: answerStatus(task, reader),
    is_admin_author: message.authorId === reader.id ? 1 : 0,
  } as const;
}

const isOver = ({ end }: StoredTask): boolean => end !== '' && end < wallClock(Date.now());

/** Status of the reader's newest answer, or '' without any. */
const answerStatus = ({ homework }: StoredTask, reader: Person): Task['task_homework_status'] =>
  homework?.answers.find(({ studentId }) => studentId === reader.id)?.status ?? '';

function assigneeName({ assignedTo, homework }: StoredTask): string {
  return homework ? groupName(homework.groupId) : fullName(assignedTo);
}

const groupName = (groupId: number | undefined): string =>
  groups.all.find(({ id }) => id === groupId)?.name ?? '';

export function fullName(personId: number | undefined): string {
  if (personId === undefined) {
    return '';
  }
  const { name, surname } = personWithId(personId);
  return `${name} ${surname}`;
}

function taskPerson(personId: number | undefined): TaskPerson | null {
  if (personId === undefined) {
    return null;
  }
  const { id, uid, name, surname, email, image } = personWithId(personId);
  return { id, idu: id, uid, name, surname, username: email, email, image };
}
