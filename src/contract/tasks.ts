import type { TaskAttachment } from './attachments';
import type { Bit } from './basics';
import type { Message } from './messages';

/** A task in a list. */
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
  /** "1" if the task is overdue. */
  undone: Bit;
  doneby_name: string;
  edit: Bit;
  /** `SessionUser.id` of the author. */
  author: number;
  /** `assigned_to` and `responsible` are user ids, 0 if there is no such person. */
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

/** A task with all of its details. */
export interface TaskDetail extends Task {
  /** Same value as `text`. */
  content: string;
  /** Same value as `end`. */
  deadline: string;
  task_type: TaskAttachment['task_type'];
  /** 1 if the reader is the teacher of this homework. */
  is_admin_author: 0 | 1;
  assigned_to_name: string;
  assigned_to_group?: number;
  responsible_name: string;
}

/** A task with its files, and the fields of the message that it was attached to. */
export interface TaskAttachments extends Omit<Message, 'attachments'> {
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

/**
 * Number of days, weeks or months between two repetitions. If `repeats` is "WEEKDAYS", it is a day from "monday" to
 * "sunday" instead.
 */
export type RepeatEvery = number | string;

/** A recurring task. The service creates a new task from it at every repetition. */
export interface TaskTemplate {
  id: number;
  box_id: number;
  objid: number;
  objname: string;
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
  language: string;
  edit: Bit;
}
