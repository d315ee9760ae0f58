/*
 * Defines for each planner view how to step through time, which days are visible and what the
 * title says. Callers look up a period by name and need no case distinction of their own.
 */
import {
  addDays,
  addMonths,
  addWeeks,
  endOfDay,
  endOfMonth,
  endOfWeek,
  startOfDay,
  startOfMonth,
  startOfWeek,
} from 'date-fns';

import type { Language } from '../../../contract/basics';
import { formatDay, formatDays, formatMonth } from '../../core/dates';

const MONDAY = { weekStartsOn: 1 } as const;

interface Period {
  move: (date: Date, steps: number) => Date;
  /** Start of the first visible day. For a month, that is the Monday of its first week. */
  start: (date: Date) => Date;
  /**
   * Last millisecond of the last visible day, so that day is included.
   */
  end: (date: Date) => Date;
  title: (date: Date, lang: Language) => string;
}

export type PeriodName = 'month' | 'week' | 'day';

export const periods: Record<PeriodName, Period> = {
  month: {
    move: addMonths,
    // 1 March 2026 is a Sunday, so that month starts with Monday, 23 February.
    start: (date) => startOfWeek(startOfMonth(date), MONDAY),
    end: (date) => endOfWeek(endOfMonth(date), MONDAY),
    title: formatMonth,
  },
  week: {
    move: addWeeks,
    start: (date) => startOfWeek(date, MONDAY),
    end: (date) => endOfWeek(date, MONDAY),
    title: (date, lang) => formatDays(startOfWeek(date, MONDAY), endOfWeek(date, MONDAY), lang),
  },
  day: { move: addDays, start: startOfDay, end: endOfDay, title: formatDay },
};
