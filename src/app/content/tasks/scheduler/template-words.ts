import type { SavedTemplate } from '../../../../contract/tasks';
import { besideOthers } from '../../../core/beside-others';
import { clockIn, readTime } from '../../../core/dates';
import type { FieldLabels } from '../../../core/field-labels';

type Field =
  | 'name'
  | 'title'
  | 'content'
  | 'repeats'
  | 'repeat_every'
  | 'start_on'
  | 'timezone'
  | 'task_start_day'
  | 'task_start_hour'
  | 'task_end_day'
  | 'task_end_hour'
  | 'assigned_to'
  | 'responsible';

/**
 * Content of the form for a template of recurring tasks. Numbers are stored as text, and `start_on` is an ISO date in
 * UTC, as the service expects it.
 */
export type TemplateWords = Record<Field, string> & Pick<SavedTemplate, 'groups'>;

/** Fields that only make sense together. All fields of a unit are saved as the same user has written them. */
const units: readonly (readonly (keyof TemplateWords)[])[] = [
  ['repeats', 'repeat_every'],
  ['start_on', 'timezone'],
  ['task_start_day', 'task_start_hour', 'task_end_day', 'task_end_hour'],
  ['groups', 'assigned_to', 'responsible'],
];

export const templateLabels: FieldLabels<TemplateWords> = {
  name: 'MISC.SCHEDULER_NAME',
  title: 'MISC.TASK_TITLE',
  content: 'MISC.TASK_DESCRIPTION',
  repeats: {
    label: 'MISC.REPEATS',
    options: {
      DAILY: 'MISC.DAILY',
      WEEKDAYS: 'MISC.ON_WEEKDAY',
      WEEKLY: 'MISC.WEEKLY',
      MONTHLY: 'MISC.MONTHLY',
    },
  },
  repeat_every: 'MISC.EVERY',
  start_on: 'MISC.CREATE_ON',
  timezone: 'MISC.TIME_ZONE',
  task_start_day: 'MISC.TASK_STARTS_AFTER',
  task_start_hour: 'MISC.TIME',
  task_end_day: 'MISC.TASK_DUE_AFTER',
  task_end_hour: 'MISC.TIME',
  groups: 'MISC.SHARE_TASK',
  assigned_to: 'PHRASE.ASSIGNED_TO',
  responsible: 'PHRASE.RESPONSIBLE',
};

/** Defaults of a new template: one task every day, starting now. */
export const newWords = (): TemplateWords => ({
  name: '',
  title: '',
  content: '',
  repeats: 'DAILY',
  repeat_every: '1',
  start_on: new Date().toISOString(),
  timezone: 'Europe/Rome',
  task_start_day: '1',
  task_start_hour: '1',
  task_end_day: '1',
  task_end_hour: '1',
  groups: [],
  assigned_to: '',
  responsible: '',
});

export function wordsOf(template: SavedTemplate): TemplateWords {
  const names = Object.keys(templateLabels) as (keyof TemplateWords)[];
  const texts = Object.fromEntries<unknown>(names.map((name) => [name, String(template[name] ?? '')]));
  return {
    ...(texts as TemplateWords),
    start_on: template.start_on && readTime(template.start_on).toISOString(),
    groups: template.groups ?? [],
  };
}

/**
 * Merges the user's changes into `now`, the template as the service has it. Other users may have changed it since the
 * form was opened.
 */
export const joinedWords = (before: TemplateWords, after: TemplateWords, now: TemplateWords): TemplateWords =>
  besideOthers(before, after, now, units);

/** Returns `start_on` as shown by a clock in the template's time zone, to which its days and hours refer. */
export const startIn = ({ timezone, start_on }: Pick<TemplateWords, 'timezone' | 'start_on'>): Date =>
  clockIn(timezone, start_on ? new Date(start_on) : new Date());

/**
 * Start and end of the first task, if it were created on the day of `start_on`. `isPossible` tells whether the end is
 * after the start.
 */
export function firstTask(words: TemplateWords): { start: Date; end: Date; isPossible: boolean } {
  const from = startIn(words);
  const start = later(from, words.task_start_day, words.task_start_hour);
  const end = later(start, words.task_end_day, words.task_end_hour);
  // Compare the chosen hours instead of the dates: when daylight saving time begins, 2:00 and 3:00 are the same
  // instant.
  const isPossible =
    Number(words.task_end_day) > 0 || Number(words.task_end_hour) > Number(words.task_start_hour);
  return { start, end, isPossible };
}

const later = (time: Date, days: string, hour: string): Date =>
  new Date(time.getFullYear(), time.getMonth(), time.getDate() + Number(days), Number(hour));
