import { instantOf } from '../../../clock';
import { dateOf } from '../../../data/days';

const LENGTH = 86_400_000;
const DAYS = 61;

const daysBefore = (date: string, days: number): string =>
  new Date(Date.parse(date) - days * LENGTH).toISOString().slice(0, 10);

const isSunday = (date: string): boolean => new Date(date).getUTCDay() === 0;
const isSaturday = (date: string): boolean => new Date(date).getUTCDay() === 6;

/**
 * Returns the day before the clocks last changed. A job that lasted through the following night was an hour longer or
 * shorter.
 */
function clockNight(): string {
  const noon = (date: string) => instantOf(`${date} 12:00:00`);
  let date = dateOf('-1');
  while (noon(date) - noon(daysBefore(date, 1)) === LENGTH) {
    date = daysBefore(date, 1);
  }
  return daysBefore(date, 1);
}

export interface WorkDay {
  readonly date: string;
  /** Consecutive number of the work day. */
  readonly index: number;
  readonly isSaturday: boolean;
  /** Everything of this day is synchronised with the management system. */
  readonly isClosed: boolean;
  readonly isToday: boolean;
  /** The last work day before today. */
  readonly isLast: boolean;
  /** The day with 2,000 jobs. */
  readonly isBusy: boolean;
}

/**
 * Returns the last two months without Sundays, and the night of the last clock change, which may be longer ago. Today
 * is always included, even on a Sunday.
 */
function findWorkDays(): readonly WorkDay[] {
  const today = dateOf('0');
  const dates = Array.from({ length: DAYS }, (_, ago) => daysBefore(today, ago)).filter(
    (date) => date === today || !isSunday(date),
  );
  const [lastMonday, busy] = [dateOf('lun-1'), dateOf('gio-1')];
  return [...new Set([...dates, clockNight()])].sort().map((date, index) => ({
    date,
    index,
    isSaturday: isSaturday(date),
    isClosed: date < lastMonday,
    isToday: date === today,
    isLast: date === dates[1],
    isBusy: date === busy,
  }));
}

/** Calculated when the service starts, so that the dates don't depend on the first request for them. */
export const workDays = findWorkDays();
