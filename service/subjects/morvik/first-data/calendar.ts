import { instantOf } from '../../../clock';
import { dateOf } from '../../../data/days';

const DAY = 86_400_000;
const DAYS = 61;

const daysBefore = (day: string, days: number): string =>
  new Date(Date.parse(day) - days * DAY).toISOString().slice(0, 10);

const isSunday = (day: string): boolean => new Date(day).getUTCDay() === 0;

/** The evening before the clocks changed last: whoever began then worked an hour more or less. */
function clockNight(): string {
  let day = dateOf('-1');
  const length = (day: string) => instantOf(`${day} 12:00:00`) - instantOf(`${daysBefore(day, 1)} 12:00:00`);
  while (length(day) === DAY) {
    day = daysBefore(day, 1);
  }
  return daysBefore(day, 1);
}

/** Two months, and that night, which may be longer ago. Nobody works on Sundays, but today there is always something. */
export function workDays(): string[] {
  const today = dateOf('0');
  const days = Array.from({ length: DAYS }, (_, ago) => daysBefore(today, ago)).filter(
    (day) => day === today || !isSunday(day),
  );
  return [...new Set([...days, clockNight()])].sort();
}

export const lastWorkDay = (): string => dateOf(isSunday(dateOf('-1')) ? '-2' : '-1');

/** Thursday of last week: 2,000 jobs. */
export const busyDay = (): string => dateOf('gio-1');

/** What came before last Monday is handed over. */
export const isClosed = (day: string): boolean => day < dateOf('lun-1');
