import type { Language } from '../../../contract/basics';
import { formatTime, isTime, readTime } from '../../core/dates';

const formats = new Map<Language, Intl.NumberFormat>();

/** Formats the duration of a job: "45.00 sec", or "2.50 min" if it is a minute or longer. Empty if it is unknown. */
export function formatDuration(seconds: number | undefined, lang: Language): string {
  if (seconds === undefined) {
    return '';
  }
  // Creating a formatter is slow, and a day may have thousands of jobs.
  const format =
    formats.get(lang) ??
    new Intl.NumberFormat(lang, {
      minimumFractionDigits: 2,
      maximumFractionDigits: 2,
      useGrouping: false,
    });
  formats.set(lang, format);
  return seconds < 60 ? `${format.format(seconds)} sec` : `${format.format(seconds / 60)} min`;
}

/** Formats a duration like the totals of the server: "8:20:12". */
export function formatLength(seconds: number): string {
  const [hours, ...others] = [seconds / 3600, (seconds / 60) % 60, seconds % 60].map(Math.floor);
  return [hours, ...others.map((part) => String(part).padStart(2, '0'))].join(':');
}

/** Formats the start or end of a job: "14:30". Empty if it is unknown. */
export function formatHour(text: string | undefined, lang: Language): string {
  const time = readTime(text);
  return isTime(time) ? formatTime(time, lang) : '';
}
