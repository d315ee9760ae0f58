import type { SavedTemplate } from '../../../../contract/tasks';
import { clockIn, readTime, toIsoText } from '../../../core/dates';
import type { FieldLabels } from '../../../core/field-labels';
import { mergeChanges } from '../../../core/merge-changes';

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
export type TemplateValues = Record<Field, string> & Pick<SavedTemplate, 'groups'>;

/** Fields that only make sense together. All fields of a unit are saved as the same user has written them. */
const units: readonly (readonly (keyof TemplateValues)[])[] = [
  ['repeats', 'repeat_every'],
  ['start_on', 'timezone'],
  ['task_start_day', 'task_start_hour', 'task_end_day', 'task_end_hour'],
  ['groups', 'assigned_to', 'responsible'],
];

export const templateLabels: FieldLabels<TemplateValues> = {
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
export const newValues = (): TemplateValues => ({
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

export function valuesOf(template: SavedTemplate): TemplateValues {
  const names = Object.keys(templateLabels) as (keyof TemplateValues)[];
  const texts = Object.fromEntries<unknown>(names.map((name) => [name, String(template[name] ?? '')]));
  return {
    ...(texts as TemplateValues),
    start_on: toIsoText(readTime(template.start_on)),
    groups: template.groups ?? [],
  };
}

/**
 * Merges the user's changes into `now`, the template as the service has it. Other users may have changed it since the
 * form was opened.
 */
export const mergeTemplateChanges = (
  before: TemplateValues,
  after: TemplateValues,
  now: TemplateValues,
): TemplateValues => mergeChanges(before, after, now, units);

/** Returns `start_on` as shown by a clock in the template's time zone, to which its days and hours refer. */
export const startIn = ({ timezone, start_on }: Pick<TemplateValues, 'timezone' | 'start_on'>): Date =>
  clockIn(timezone, start_on ? new Date(start_on) : new Date());

/**
 * Start and end of the first task, if it were created on the day of `start_on`. `isPossible` tells whether the end is
 * after the start.
 */
export function firstTask(values: TemplateValues): { start: Date; end: Date; isPossible: boolean } {
  const from = startIn(values);
  const start = later(from, values.task_start_day, values.task_start_hour);
  const end = later(start, values.task_end_day, values.task_end_hour);
  // Compare the chosen hours instead of the dates: when daylight saving time begins, 2:00 and 3:00 are the same
  // instant.
  const isPossible =
    Number(values.task_end_day) > 0 || Number(values.task_end_hour) > Number(values.task_start_hour);
  return { start, end, isPossible };
}

const later = (time: Date, days: string, hour: string): Date =>
  new Date(time.getFullYear(), time.getMonth(), time.getDate() + Number(days), Number(hour));
