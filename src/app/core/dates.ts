import type { Language } from '../../contract/basics';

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

/** "luglio 2021" */
export function formatMonth(date: Date, lang: Language): string {
  return format(date, lang, { month: 'long', year: 'numeric' });
}

/** "lun" */
export function formatWeekday(date: Date, lang: Language): string {
  return format(date, lang, { weekday: 'short' });
}

/** "oggi, 14:30", "yesterday, 2:30 PM"; what is older has its day alone: "05/07/2021". */
export function formatMoment(date: Date, lang: Language, now = Date.now()): string {
  const daysAgo = Math.round((startOfDay(new Date(now)) - startOfDay(date)) / DAY);
  if (daysAgo > 1) {
    return format(date, lang, { day: '2-digit', month: '2-digit', year: 'numeric' });
  }
  // A clock that is ahead of this one writes of today.
  const day = daysFormat(lang).format(-Math.max(daysAgo, 0), 'day');
  return `${day}, ${formatTime(date, lang)}`;
}

/** "14:30", "2:30 PM" */
export function formatTime(date: Date, lang: Language): string {
  return formatOf(lang === 'it' ? 'it-IT' : 'en-US', { timeStyle: 'short' }).format(date);
}

/** What cards put a date together from. Nothing when the text tells no date: some things have no end. */
export function shortDate(text: string | undefined, lang: Language): ShortDate | undefined {
  const date = readTime(text ?? '');
  if (Number.isNaN(date.getTime())) {
    return undefined;
  }
  const parts = formatOf(lang, {
    weekday: 'short',
    day: '2-digit',
    month: 'short',
    year: 'numeric',
  }).formatToParts(date);
  const dayParts = Object.fromEntries(parts.map(({ type, value }) => [type, value]));
  return { time: formatTime(date, lang), ...(dayParts as Omit<ShortDate, 'time'>) };
}

/** "14:30", "lun", "05", "lug", "2021" */
type ShortDate = Record<'time' | 'weekday' | 'day' | 'month' | 'year', string>;

const DAY = 86_400_000;

const dayFormats = new Map<Language, Intl.RelativeTimeFormat>();

function daysFormat(lang: Language): Intl.RelativeTimeFormat {
  const found = dayFormats.get(lang) ?? new Intl.RelativeTimeFormat(lang, { numeric: 'auto' });
  dayFormats.set(lang, found);
  return found;
}

export const startOfDay = (date: Date): number => new Date(date).setHours(0, 0, 0, 0);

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
  return formatOf(lang === 'it' ? 'it-IT' : 'en-GB', parts).format(date);
}

const formats = new Map<string, Intl.DateTimeFormat>();

/** Kept, since making one takes a hundred times longer than using it, and lists show many dates. */
function formatOf(locale: string, parts: Intl.DateTimeFormatOptions): Intl.DateTimeFormat {
  const key = locale + JSON.stringify(parts);
  const found = formats.get(key) ?? new Intl.DateTimeFormat(locale, parts);
  formats.set(key, found);
  return found;
}
