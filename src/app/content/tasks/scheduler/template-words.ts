import type { TaskTemplate } from '../../../../contract/tasks';
import { changesIn } from '../../../core/beside-others';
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

/** A template as its form holds it: figures are texts there. `start_on` is written as the service is told of it. */
export type TemplateWords = Record<Field, string> & Pick<TaskTemplate, 'groups'>;

/** Fields that make sense only together: whoever changes one of them has decided on all. */
const sections: readonly (readonly (keyof TemplateWords)[])[] = [
  ['name'],
  ['title'],
  ['content'],
  ['repeats', 'repeat_every'],
  ['start_on', 'timezone'],
  ['task_start_day', 'task_start_hour', 'task_end_day', 'task_end_hour'],
  ['groups', 'assigned_to', 'responsible'],
];

/** A new template begins with a task every day, from now on. */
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
  const told = Object.fromEntries<unknown>(names.map((name) => [name, String(template[name] ?? '')]));
  return {
    ...(told as TemplateWords),
    start_on: template.start_on && readTime(template.start_on).toISOString(),
    groups: template.groups ?? [],
  };
}

/** What somebody has changed goes beside what others have changed meanwhile. */
export function joinedWords(before: TemplateWords, after: TemplateWords, now: TemplateWords): TemplateWords {
  const changes = changesIn(before, after) ?? {};
  const words = sections.flatMap((names) => {
    const from = names.some((name) => name in changes) ? after : now;
    return names.map((name) => [name, from[name]]);
  });
  return Object.fromEntries(words) as TemplateWords;
}

/** What a clock in the zone of the template shows when it begins to count: its days and hours are meant there. */
export const startIn = ({ timezone, start_on }: Pick<TemplateWords, 'timezone' | 'start_on'>): Date =>
  clockIn(timezone, start_on ? new Date(start_on) : new Date());

/** When the first task would begin and end, if it were made on the day from which the template counts. */
export function firstTask(words: TemplateWords): { start: Date; end: Date; isPossible: boolean } {
  const from = startIn(words);
  const start = later(from, words.task_start_day, words.task_start_hour);
  const end = later(start, words.task_end_day, words.task_end_hour);
  // The instants would not tell: in the night when the clocks go forward, two and three o'clock are the same.
  const isPossible =
    Number(words.task_end_day) > 0 || Number(words.task_end_hour) > Number(words.task_start_hour);
  return { start, end, isPossible };
}

const later = (time: Date, days: string, hour: string): Date =>
  new Date(time.getFullYear(), time.getMonth(), time.getDate() + Number(days), Number(hour));
