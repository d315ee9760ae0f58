import type { TaskTemplate } from '../../../../contract/tasks';
import { changesIn, checkLongTexts } from '../../../core/beside-others';
import { clockIn, readTime } from '../../../core/dates';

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
export type TemplateWords = Record<Field, string> & Pick<TaskTemplate, 'groups'>;

/**
 * Groups of fields that depend on each other. If the user has changed one field of a group, the whole group is saved as
 * it is in the form.
 */
const sections: readonly (readonly (keyof TemplateWords)[])[] = [
  ['name'],
  ['title'],
  ['content'],
  ['repeats', 'repeat_every'],
  ['start_on', 'timezone'],
  ['task_start_day', 'task_start_hour', 'task_end_day', 'task_end_hour'],
  ['groups', 'assigned_to', 'responsible'],
];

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

export function wordsOf(template: TaskTemplate): TemplateWords {
  const names = sections.flat();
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
export function joinedWords(before: TemplateWords, after: TemplateWords, now: TemplateWords): TemplateWords {
  checkLongTexts(before, after, now);
  const changes = changesIn(before, after) ?? {};
  const words = sections.flatMap((names) => {
    const from = names.some((name) => name in changes) ? after : now;
    return names.map((name) => [name, from[name]]);
  });
  return Object.fromEntries(words) as TemplateWords;
}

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
