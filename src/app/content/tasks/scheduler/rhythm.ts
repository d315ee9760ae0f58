import type { Language } from '../../../../contract/basics';
import type { RepeatEvery, TaskTemplate } from '../../../../contract/tasks';
import { formatWeekday } from '../../../core/dates';

export type Repeats = TaskTemplate['repeats'];

const upTo = (last: number) => Array.from({ length: last }, (_, index) => index + 1);

/** How far apart the times may lie, or on which day they come. */
export const steps: Readonly<Record<Repeats, readonly RepeatEvery[]>> = {
  DAILY: upTo(10),
  WEEKDAYS: ['monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday', 'sunday'],
  WEEKLY: upTo(4),
  MONTHLY: upTo(12),
};

const units = { DAILY: 'day', WEEKLY: 'week', MONTHLY: 'month' } as const;

/** "0 giorni", "1 day" */
export function formatCount(count: number, unit: string, lang: Language): string {
  return countFormat(unit, lang).format(count);
}

/** What stands behind "every": "2 weeks", "lunedì". A single day is no "1 day". Empty for what is no rhythm. */
export function formatStep(repeats: string, step: RepeatEvery, lang: Language): string {
  if (repeats === 'WEEKDAYS') {
    const day = steps.WEEKDAYS.indexOf(step);
    // The 4th was a Monday.
    return day < 0 ? '' : formatWeekday(new Date(2021, 0, 4 + day), lang, 'long');
  }
  const unit = units[repeats as keyof typeof units];
  if (!unit || !(Number(step) > 0)) {
    return '';
  }
  return Number(step) === 1
    ? countFormat(unit, lang)
        .formatToParts(1)
        .find(({ type }) => type === 'unit')!.value
    : formatCount(Number(step), unit, lang);
}

const countFormat = (unit: string, lang: Language) =>
  new Intl.NumberFormat(lang, { style: 'unit', unit, unitDisplay: 'long' });
