import type { Language } from '../../contract/records';

/** A point in time as the service writes it, "YYYY-MM-DD HH:mm:ss", is its wall clock: local time here. */
export function readTime(text: string): Date {
  return new Date(text.replace(' ', 'T'));
}

/** "lunedì 5 luglio 2021" */
export function formatDay(date: Date, lang: Language): string {
  return format(date, lang, { weekday: 'long', day: 'numeric', month: 'long', year: 'numeric' });
}

/** What a date field holds: "05-luglio-2021". */
export function formatFieldDate(date: Date, lang: Language): string {
  const month = format(date, lang, { month: 'long' });
  return `${String(date.getDate()).padStart(2, '0')}-${month}-${date.getFullYear()}`;
}

/** "oggi, 14:30", "yesterday, 2:30 PM"; what is older has its day alone: "05/07/2021". */
export function formatMoment(date: Date, lang: Language, now = Date.now()): string {
  const daysAgo = Math.round((startOfDay(new Date(now)) - startOfDay(date)) / DAY);
  if (daysAgo > 1) {
    return format(date, lang, { day: '2-digit', month: '2-digit', year: 'numeric' });
  }
  // A clock that is ahead of this one writes of today.
  const day = new Intl.RelativeTimeFormat(lang, { numeric: 'auto' }).format(-Math.max(daysAgo, 0), 'day');
  return `${day}, ${formatTime(date, lang)}`;
}

/** "14:30", "2:30 PM" */
export function formatTime(date: Date, lang: Language): string {
  return date.toLocaleTimeString(lang === 'it' ? 'it-IT' : 'en-US', { timeStyle: 'short' });
}

const DAY = 86_400_000;

const startOfDay = (date: Date): number => new Date(date).setHours(0, 0, 0, 0);

const spans: readonly [Intl.RelativeTimeFormatUnit, seconds: number][] = [
  ['year', 31_557_600],
  ['month', 2_629_800],
  ['day', 86_400],
  ['hour', 3_600],
  ['minute', 60],
];

/** "3 minuti fa". What is younger than a minute, or ahead of this clock, is of now. */
export function formatAge(date: Date, lang: Language, now = Date.now()): string {
  const age = (now - date.getTime()) / 1000;
  const span = spans.find(([, seconds]) => age >= seconds);
  if (!span) {
    return new Intl.RelativeTimeFormat(lang, { numeric: 'auto' }).format(0, 'second');
  }
  const [unit, seconds] = span;
  return new Intl.RelativeTimeFormat(lang).format(-Math.floor(age / seconds), unit);
}

function format(date: Date, lang: Language, parts: Intl.DateTimeFormatOptions): string {
  return new Intl.DateTimeFormat(lang === 'it' ? 'it-IT' : 'en-GB', parts).format(date);
}
