import type { TaskAttachment } from './attachments';
import type { Bit } from './basics';
import type { Message } from './messages';

/** A task in the list of a box. */
export interface Task {
  id: number;
  objid: number;
  objname: string;
  objtype: 'place' | 'context';
  title: string;
  text: string;
  start: string;
  end: string;
  done: Bit;
  /** "1": its end is over. */
  undone: Bit;
  doneby_name: string;
  edit: Bit;
  /** The id of a `SessionUser`. */
  author: number;
  /** Ids of people, 0 for nobody. */
  assigned_to: number;
  responsible: number;
  assigned_to_detail: TaskPerson | null;
  responsible_detail: TaskPerson | null;
  assigned_to_group_title: string;
  task_homework_status: TaskAttachment['task_homework_status'];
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

/** A task as it is opened. */
export interface TaskDetail extends Task {
  /** The same as `text`. */
  content: string;
  /** The same as `end`. */
  deadline: string;
  task_type: TaskAttachment['task_type'];
  /** 1: the reader is its teacher. */
  is_admin_author: 0 | 1;
  assigned_to_name: string;
  assigned_to_group?: number;
  responsible_name: string;
}

/** A task with its files, and the message that brought it. */
export interface TaskAttachments extends Omit<Message, 'attachments'> {
  attachments: { task: TaskDetail; files: { id: number; filename: string }[] };
}

export type AnswerStatus = Exclude<TaskAttachment['task_homework_status'], ''>;

/** A file that a student handed in for a homework. */
export interface TaskAnswer {
  id: number;
  user_id: number;
  status: AnswerStatus;
  comment: string;
  created_on: string;
  submitted_by: string;
  submitted_by_image: string;
  /** How many this student has handed in. */
  total_answers: number;
}

/** The step: how many days, weeks or months apart; with "WEEKDAYS" the day, from "monday" to "sunday". */
export type RepeatEvery = number | string;

/** What comes back again and again: the service makes a task of it each time. */
export interface TaskTemplate {
  id: number;
  box_id: number;
  objid: number;
  objname: string;
  name: string;
  /** Of each task that comes from it. */
  title: string;
  content: string;
  /** Ids of people. */
  assigned_to: number;
  responsible: number;
  assigned_to_detail: { name: string; surname: string };
  responsible_detail: { name: string; surname: string };
  groups: { id: number; name: string }[];
  repeats: 'DAILY' | 'WEEKDAYS' | 'WEEKLY' | 'MONTHLY';
  repeat_every: RepeatEvery;
  start_on: string;
  /** So many days after it was made, at that hour, the task begins. */
  task_start_day: number;
  task_start_hour: number;
  /** So many days after its start, at that hour, the task is due. */
  task_end_day: number;
  task_end_hour: number;
  timezone: string;
  author: string;
  last_run: string;
  next_run: string;
  language: string;
  edit: Bit;
}
