import { tzOffset } from '@date-fns/tz';

import type { Language } from '../../contract/basics';
import { readSettings } from '../startup/environment-globals';

const { SERVICE_ZONE } = readSettings();
const MINUTE = 60_000;

/**
 * A point in time as the service writes it, "YYYY-MM-DD HH:mm:ss", is what its own clock shows. One with a zone, as it
 * is told of them, is that instant, and a day is the same day everywhere.
 */
export function readTime(text: string): Date {
  const [day, clock] = text.split(/[ T]/);
  if (!clock || /Z|[+-]\d\d:?\d\d$/.test(clock)) {
    return new Date(clock ? text : `${day}T00:00`);
  }
  return instantOf(Date.parse(`${day}T${clock}Z`), SERVICE_ZONE);
}

/** What a clock in that zone shows then, as if it were one here. */
export function clockIn(zone: string, time: Date): Date {
  const shown = new Date(time.getTime() + offsetIn(zone, time) * MINUTE);
  return new Date(shown.toISOString().replace('Z', ''));
}

/** When a clock in that zone shows what `clock` does here. */
export function timeIn(zone: string, clock: Date): Date {
  return instantOf(clock.getTime() - clock.getTimezoneOffset() * MINUTE, zone);
}

/** In minutes. A zone that this browser doesn't know is taken for the one of the service. */
function offsetIn(zone: string, time: Date): number {
  const offset = tzOffset(zone, time);
  return Number.isNaN(offset) ? tzOffset(SERVICE_ZONE, time) : offset;
}

/** `shown` is what the clock there shows, counted as if it were UTC. */
function instantOf(shown: number, zone: string): Date {
  // Close enough to know on which side of a change of the clocks it lies.
  const near = new Date(shown - offsetIn(zone, new Date(shown)) * MINUTE);
  return new Date(shown - offsetIn(zone, near) * MINUTE);
}

/** "2026-03-05": a day that is the same everywhere. `readTime` reads it. */
export function getDateString(date: Date): string {
  const [month, day] = [date.getMonth() + 1, date.getDate()].map((part) => String(part).padStart(2, '0'));
  return `${date.getFullYear()}-${month}-${day}`;
}

/** Whether a text is such a day. */
export const isDayString = (text: string): boolean => getDateString(readTime(text)) === text;

type Period = Record<'start' | 'end', Date>;

/** Of an event. From midnight to midnight, by the clock of the service, it takes whole days: the same ones everywhere. */
export function readPeriod(start = '', end = ''): Period {
  const instants = { start: readTime(start), end: readTime(end) };
  const clocks = { start: clockOf(instants.start), end: clockOf(instants.end) };
  return areDays(clocks) ? clocks : instants;
}

/** The same, as the service is told of it. */
export function writePeriod(start: Date | undefined, end: Date | undefined): Record<'start' | 'end', string> {
  const isDays = start && areDays({ start, end: end ?? new Date(NaN) });
  const write = (time?: Date) => (isDays && time ? timeIn(SERVICE_ZONE, time) : time)?.toISOString() ?? '';
  return { start: write(start), end: write(end) };
}

/** What the clock of the service shows then, as if it were one here. */
export const clockOf = (time: Date): Date => (isTime(time) ? clockIn(SERVICE_ZONE, time) : time);

/** The day that the service counts now: a factory's may begin hours before the reader's, or after it. */
export const serviceDay = (now = new Date()): string => getDateString(clockOf(now));

export const isTime = (date: Date): boolean => !Number.isNaN(date.getTime());

const areDays = ({ start, end }: Period): boolean =>
  start.getTime() === startOfDay(start) &&
  (!isTime(end) || (end > start && end.getTime() === startOfDay(end)));

/**
 * A day as people write it: "5/7/21", "5 luglio", "July 5, 2021". Without a year it is the next such day from `since` on.
 */
export function readDay(text: string, since = new Date()): Date | undefined {
  const numbers = [...(text.match(/\d+/g) ?? [])];
  if (numbers[0]?.length === 4) {
    numbers.reverse();
  }
  // "mar" may be a Tuesday too, but that stands before the month.
  const named = (text.toLowerCase().match(/\p{L}{3,}/gu) ?? []).map(monthNamed).filter(Boolean).at(-1);
  if (named) {
    numbers.splice(1, 0, String(named));
  }
  const [day, month, year, ...others] = numbers;
  if (others.length > 0 || (year && year.length !== 2 && year.length !== 4)) {
    return undefined;
  }
  // The 29th of February may be some years away.
  const years = year
    ? [fullYear(year)]
    : Array.from({ length: 9 }, (_, index) => since.getFullYear() + index);
  return years
    .map((each) => new Date(each, Number(month) - 1, Number(day)))
    .find(
      (date) =>
        date.getDate() === Number(day) &&
        date.getMonth() === Number(month) - 1 &&
        (year || date.getTime() >= startOfDay(since)),
    );
}

/** The same for a day of long ago: with its year, and "7/3/40" was in 1940. */
export function readBirthday(text: string): Date | undefined {
  const day = readDay(text, new Date(NaN));
  if (day && day > new Date() && !/\d{4}/.test(text)) {
    day.setFullYear(day.getFullYear() - 100);
  }
  return day && day <= new Date() ? day : undefined;
}

/** A time of the day as people write it, in minutes: "9", "9.30", "930", "2:30 pm". */
export function readClock(text: string): number | undefined {
  const [, hour, minute = 0, half] =
    /^(\d{1,2})(?:[\s.:,h]?(\d\d))?\s*(?:([ap])\.?m\.?)?$/i.exec(text.trim()) ?? [];
  const isAfternoon = half?.toLowerCase() === 'p';
  // Whoever changes "2:30 PM" into "14:30 PM" means it.
  const hours = half && Number(hour) <= 12 ? (Number(hour) % 12) + (isAfternoon ? 12 : 0) : Number(hour);
  return hours < 24 && Number(minute) < 60 ? hours * 60 + Number(minute) : undefined;
}

/** That day, so many minutes after midnight by the clock on the wall. */
export const atMinutes = (day: Date, minutes: number): Date =>
  new Date(day.getFullYear(), day.getMonth(), day.getDate(), 0, minutes);

/** What a field shows of a time, which has no seconds. */
export const toMinute = (time: Date): Date => atMinutes(time, time.getHours() * 60 + time.getMinutes());

/** The short shape: "05 lug 2021" */
export function formatDate(date: Date, lang: Language): string {
  const { day, month, year } = shortParts(date, lang);
  return `${day} ${month} ${year}`;
}

/** "05 lug 2021, 14:30". Nothing where there is no date: some things have no end. */
export function formatDateTime(date: Date, lang: Language): string {
  return isTime(date) ? `${formatDate(date, lang)}, ${formatTime(date, lang)}` : '';
}

/** "05/07/2021 14:30", alike in either language: for whoever compares many of them. */
export function formatDigits(date: Date): string {
  const parts = {
    day: '2-digit',
    month: '2-digit',
    year: 'numeric',
    hour: '2-digit',
    minute: '2-digit',
  } as const;
  return format(date, 'en', parts).replace(',', '');
}

/** The long shape: "lunedì 5 luglio 2021". */
export function formatDay(date: Date, lang: Language): string {
  return format(date, lang, { weekday: 'long', day: 'numeric', month: 'long', year: 'numeric' });
}

/** "05 lug 2021, 14:30:12", of what happens many times a minute. Nothing where there is no date. */
export function formatSecond(date: Date, lang: Language): string {
  const time = formatOf(lang === 'it' ? 'it-IT' : 'en-US', { timeStyle: 'medium' });
  return isTime(date) ? `${formatDate(date, lang)}, ${time.format(date)}` : '';
}

/** "lunedì 5 luglio 2021, 14:30". Nothing where there is no date. */
export function formatDayTime(date: Date, lang: Language): string {
  return isTime(date) ? `${formatDay(date, lang)}, ${formatTime(date, lang)}` : '';
}

/** The long one without its weekday, which whoever types another day would have to change as well: "05 luglio 2021". */
export function formatFieldDate(date: Date, lang: Language): string {
  const month = format(date, lang, { month: 'long' });
  return `${String(date.getDate()).padStart(2, '0')} ${month} ${date.getFullYear()}`;
}

/** "luglio 2021" */
export function formatMonth(date: Date, lang: Language): string {
  return format(date, lang, { month: 'long', year: 'numeric' });
}

/** "6 lug – 12 lug 2026" */
export function formatDays(from: Date, to: Date, lang: Language): string {
  return `${formatShortDay(from, lang)} – ${formatShortDay(to, lang)} ${to.getFullYear()}`;
}

/** "5 lug" */
export function formatShortDay(date: Date, lang: Language): string {
  return `${date.getDate()} ${shortParts(date, lang).month}`;
}

/** "lun", "lunedì" */
export function formatWeekday(date: Date, lang: Language, weekday: 'short' | 'long' = 'short'): string {
  return format(date, lang, { weekday });
}

/** From Sunday on. */
export const weekdays = (lang: Language, weekday: 'short' | 'long'): string[] =>
  [1, 2, 3, 4, 5, 6, 7].map((day) => formatWeekday(new Date(2017, 0, day), lang, weekday));

/** "9:05", "9:05 AM": in Italian shorter than `formatTime`, for names that stand close together. */
export function formatClock(date: Date, lang: Language): string {
  const minutes = String(date.getMinutes()).padStart(2, '0');
  return lang === 'it' ? `${date.getHours()}:${minutes}` : formatTime(date, lang);
}

/**
 * "oggi, 14:30", "yesterday, 2:30 PM"; what is older has its day alone: "05 lug 2021". Nothing where there is no date.
 */
export function formatMoment(date: Date, lang: Language, now: number): string {
  if (!isTime(date)) {
    return '';
  }
  // A clock that is ahead of this one writes of today.
  const days = Math.min(daysAhead(date, now), 0);
  const day = formatNearDay(date, days, lang);
  return days < -1 ? day : `${day}, ${formatTime(date, lang)}`;
}

/** What is in time or not has its hour always: "domani, 18:00", "05 Jul 2021, 6:00 PM". Nothing where there is no date. */
export function formatPunctually(text: string | undefined, lang: Language, now: number): string {
  const date = readTime(text ?? '');
  return !isTime(date) ? '' : `${formatNearDay(date, daysAhead(date, now), lang)}, ${formatTime(date, lang)}`;
}

/** "14:30", "2:30 PM" */
export function formatTime(date: Date, lang: Language): string {
  return formatOf(lang === 'it' ? 'it-IT' : 'en-US', { timeStyle: 'short' }).format(date);
}

/** What a leaf of a calendar shows, one below the other. Nothing where there is no date. */
export function dateParts(date: Date, lang: Language): (ShortParts & { time: string }) | undefined {
  if (!isTime(date)) {
    return undefined;
  }
  return { time: formatTime(date, lang), ...shortParts(date, lang) };
}

/** "lun", "05", "lug", "2021" */
type ShortParts = Record<'weekday' | 'day' | 'month' | 'year', string>;

function shortParts(date: Date, lang: Language): ShortParts {
  const options = { weekday: 'short', day: '2-digit', month: 'short', year: 'numeric' } as const;
  const parts = formatOf(lang, options).formatToParts(date);
  return Object.fromEntries(parts.map(({ type, value }) => [type, value])) as ShortParts;
}

const DAY = 86_400_000;

const daysAhead = (date: Date, now: number): number =>
  Math.round((startOfDay(date) - startOfDay(new Date(now))) / DAY);

/** "ieri", "tomorrow", "05 lug 2021" */
function formatNearDay(date: Date, days: number, lang: Language): string {
  return Math.abs(days) > 1 ? formatDate(date, lang) : daysFormat(lang).format(days, 'day');
}

const dayFormats = new Map<Language, Intl.RelativeTimeFormat>();

function daysFormat(lang: Language): Intl.RelativeTimeFormat {
  const found = dayFormats.get(lang) ?? new Intl.RelativeTimeFormat(lang, { numeric: 'auto' });
  dayFormats.set(lang, found);
  return found;
}

export const startOfDay = (date: Date): number => new Date(date).setHours(0, 0, 0, 0);

/** Whether the day of the first was over before that of the second began. */
export const hasDateExceeded = (first: Date, second: Date): boolean => startOfDay(first) < startOfDay(second);

/** From 1 on; 0 for any other word. */
function monthNamed(word: string): number {
  const isNamed = (month: number) =>
    (['it', 'en'] as const).some((lang) =>
      format(new Date(2021, month, 1), lang, { month: 'long' })
        .toLowerCase()
        .startsWith(word),
    );
  return [0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11].findIndex(isNamed) + 1;
}

/** "85" was long ago: nobody plans that far. */
function fullYear(year: string): number {
  const near = year.length === 4 ? Number(year) : 2000 + Number(year);
  return year.length === 2 && near > new Date().getFullYear() + 20 ? near - 100 : near;
}

const spans: readonly [Intl.RelativeTimeFormatUnit, seconds: number][] = [
  ['year', 31_557_600],
  ['month', 2_629_800],
  ['day', 86_400],
  ['hour', 3_600],
  ['minute', 60],
];

/** "3 minuti fa". What is younger than a minute, or ahead of this clock, is of now. */
export function formatAge(date: Date, lang: Language, now: number): string {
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
  // Each stays in the zone where it was made, while its reader may travel on.
  const key = `${locale} ${new Date().getTimezoneOffset()} ${JSON.stringify(parts)}`;
  const found = formats.get(key) ?? new Intl.DateTimeFormat(locale, parts);
  formats.set(key, found);
  return found;
}
