import type { TaskAttachment } from './attachments';
import type { Bit } from './basics';
import type { Message } from './messages';

/** What every response contains of a task. */
interface KnownTask {
  id: number;
  title: string;
  start: string;
  done: Bit;
  doneby_name: string;
  /** `SessionUser.id` of the author. */
  author: number;
  /** `assigned_to` and `responsible` are user ids, 0 if there is no such person. */
  assigned_to: number;
  responsible: number;
  task_homework_status: TaskAttachment['task_homework_status'];
}

/** A task after a change. */
export interface SavedTask extends KnownTask {
  objid: number;
  objname: string;
  text: string;
  end: string;
  /** "1" if the task is overdue. */
  undone: Bit;
  assigned_to_detail?: TaskPerson | null;
  responsible_detail?: TaskPerson | null;
}

/** A task in a list. */
export interface Task extends SavedTask {
  objtype: 'place' | 'context';
  edit: Bit;
  assigned_to_group_title?: string;
  is_attachment: boolean;
  reply_total: number;
  answer_total: number;
}

export interface TaskPerson {
  id: number;
  idu: number;
  uid: string;
  name: string;
  surname: string;
  username: string;
  email: string;
  image: string;
}

/** An opened task. Its description and its deadline have other names than in lists. */
export interface TaskDetail extends KnownTask {
  content: string;
  deadline: string;
  task_type: TaskAttachment['task_type'];
  /** 1 if the reader is the teacher of this homework. */
  is_admin_author: 0 | 1;
  assigned_to_name: string;
  assigned_to_group?: number;
  responsible_name: string;
}

/** An opened task with its files. The fields of the message that it was attached to may be missing. */
export interface TaskAttachments extends Partial<Omit<Message, 'attachments'>> {
  attachments: { task: TaskDetail; files: { id: number; filename: string }[] };
}

export type AnswerStatus = Exclude<TaskAttachment['task_homework_status'], ''>;

/** A file that a student submitted as answer to a homework. */
export interface TaskAnswer {
  id: number;
  user_id: number;
  status: AnswerStatus;
  comment: string;
  created_on: string;
  submitted_by: string;
  submitted_by_image: string;
  /** Number of answers that this student has submitted. */
  total_answers: number;
}

/** What the teacher decides about an answer. */
export type CheckedAnswer = Pick<TaskAnswer, 'status' | 'comment'>;

/**
 * Number of days, weeks or months between two repetitions. If `repeats` is "WEEKDAYS", it is a day from "monday" to
 * "sunday" instead.
 */
export type RepeatEvery = number | string;

/** A recurring task after it was created or changed. The service creates a new task from it at every repetition. */
export interface SavedTemplate {
  id: number;
  box_id: number;
  name: string;
  /** Title of each created task. */
  title: string;
  content: string;
  /** `assigned_to` and `responsible` are user ids. */
  assigned_to: number;
  responsible: number;
  assigned_to_detail: { name: string; surname: string };
  responsible_detail: { name: string; surname: string };
  groups: { id: number; name: string }[];
  repeats: 'DAILY' | 'WEEKDAYS' | 'WEEKLY' | 'MONTHLY';
  repeat_every: RepeatEvery;
  start_on: string;
  /** A created task starts `task_start_day` days after its creation, at `task_start_hour`. */
  task_start_day: number;
  task_start_hour: number;
  /** A created task is due `task_end_day` days after its start, at `task_end_hour`. */
  task_end_day: number;
  task_end_hour: number;
  timezone: string;
  author: string;
  last_run: string;
  next_run: string;
}

/** A recurring task in a list. */
export interface TaskTemplate extends SavedTemplate {
  objid: number;
  objname: string;
  language?: string;
  edit: Bit;
}
