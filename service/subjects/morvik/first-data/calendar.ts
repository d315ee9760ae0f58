import { instantOf } from '../../../clock';
import { dateOf } from '../../../data/days';

const LENGTH = 86_400_000;
const DAYS = 61;

const daysBefore = (date: string, days: number): string =>
  new Date(Date.parse(date) - days * LENGTH).toISOString().slice(0, 10);

const isSunday = (date: string): boolean => new Date(date).getUTCDay() === 0;
const isSaturday = (date: string): boolean => new Date(date).getUTCDay() === 6;

/** The evening before the clocks changed last: whoever began then worked an hour more or less. */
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
  /** Grows by one from each to the next. */
  readonly index: number;
  readonly isSaturday: boolean;
  /** All of it is handed over. */
  readonly isClosed: boolean;
  readonly isToday: boolean;
  /** The last one that is over. */
  readonly isLast: boolean;
  /** The one with 2,000 jobs. */
  readonly isBusy: boolean;
}

/** Two months, and that night, which may be longer ago. Nobody works on Sundays, but today there is always something. */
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

/** They count from the start, whenever somebody asks for them first. */
export const workDays = findWorkDays();
