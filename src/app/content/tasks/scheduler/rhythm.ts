import type { Language } from '../../../../contract/basics';
import type { RepeatEvery, TaskTemplate } from '../../../../contract/tasks';
import { formatWeekday } from '../../../core/dates';

export type Repeats = TaskTemplate['repeats'];

const upTo = (last: number) => Array.from({ length: last }, (_, index) => index + 1);

/** Possible values of `repeat_every`: a number of days, weeks or months, or a weekday. */
export const steps: Readonly<Record<Repeats, readonly RepeatEvery[]>> = {
  DAILY: upTo(10),
  WEEKDAYS: ['monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday', 'sunday'],
  WEEKLY: upTo(4),
  MONTHLY: upTo(12),
};

const units = { DAILY: 'day', WEEKLY: 'week', MONTHLY: 'month' } as const;

/** Formats a count with its unit, such as "1 day" or "0 giorni". */
export function formatCount(count: number, unit: string, lang: Language): string {
  return countFormat(unit, lang).format(count);
}

/**
 * Returns the text that follows "every", such as "2 weeks" or "lunedì". For a count of 1 that is the unit alone, such
 * as "day"; for unknown values it is empty.
 */
export function formatStep(repeats: string, step: RepeatEvery, lang: Language): string {
  if (repeats === 'WEEKDAYS') {
    const day = steps.WEEKDAYS.indexOf(step);
    // 4 January 2021 was a Monday.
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
