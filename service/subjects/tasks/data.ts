import type { AnswerStatus, TaskTemplate } from '../../../src/contract/tasks';
import { Rows } from '../../data/rows';
import type { StoredDocument, StoredItem } from '../content/data';
import { firstTemplates } from './first-data/task-templates';

export interface StoredTask {
  type: 'task';
  title: string;
  text: string;
  start: string;
  end: string;
  files: readonly StoredDocument[];
  /** `assignedTo`, `responsible` and `doneBy` are ids of people. */
  assignedTo?: number;
  responsible?: number;
  doneBy?: number;
  homework?: Homework;
}

/** Homework comes from the author of the message, and everybody else in the group hands in answers. */
export interface Homework {
  groupId: number;
  /** Newest first. */
  answers: readonly StoredAnswer[];
}

export interface StoredAnswer extends StoredDocument {
  readonly studentId: number;
  readonly date: string;
  readonly status: AnswerStatus;
  readonly comment: string;
}

/** Template of a recurring task as it is stored. `templateRecord` computes all other fields. */
export type StoredTaskTemplate = Pick<
  TaskTemplate,
  | 'id'
  | 'name'
  | 'title'
  | 'content'
  | 'assigned_to'
  | 'responsible'
  | 'repeats'
  | 'repeat_every'
  | 'start_on'
  | 'task_start_day'
  | 'task_start_hour'
  | 'task_end_day'
  | 'task_end_hour'
  | 'timezone'
  | 'last_run'
> & {
  readonly boxId: number;
  readonly authorId: number;
  readonly groupIds: readonly number[];
};

export type TaskItem = Extract<StoredItem, StoredTask>;

/** Newest first. */
export const taskTemplates = new Rows<StoredTaskTemplate>(firstTemplates);
