import type { Language } from '../../../contract/basics';
import { formatTime, isTime, readTime } from '../../core/dates';

const formats = new Map<Language, Intl.NumberFormat>();

/** Of a job, as the workshop counts it: "45.00 sec", and from a minute on "2.50 min". */
export function formatDuration(seconds: number, lang: Language): string {
  // To make one takes long, and a day may have thousands of jobs.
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

/** "8:20:12", as the server tells sums. */
export function formatLength(seconds: number): string {
  const [hours, ...others] = [seconds / 3600, (seconds / 60) % 60, seconds % 60].map(Math.floor);
  return [hours, ...others.map((part) => String(part).padStart(2, '0'))].join(':');
}

/** When a job began or ended: "14:30". Nothing where nobody knows. */
export function formatHour(text: string | undefined, lang: Language): string {
  const time = readTime(text ?? '');
  return isTime(time) ? formatTime(time, lang) : '';
}
