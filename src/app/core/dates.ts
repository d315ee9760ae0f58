import { tzOffset } from '@date-fns/tz';

import type { Language } from '../../contract/basics';
import { readSettings } from '../startup/environment-globals';

const { SERVICE_ZONE } = readSettings();
const MINUTE = 60_000;

/**
 * Reads a time of the service. "YYYY-MM-DD HH:mm:ss" is in the time zone of the service, a time with an offset is that
 * exact instant, and a mere day becomes midnight in the reader's zone. Some servers send milliseconds. Other text, or none,
 * gives an invalid date, which all functions below format as ''.
 */
export function readTime(written: string | number = ''): Date {
  const text = String(written);
  if (/^\d{12,13}$/.test(text)) {
    return new Date(Number(text));
  }
  const [day, clock] = text.split(/[ T]/);
  if (!clock || /Z|[+-]\d\d:?\d\d$/.test(clock)) {
    return new Date(clock ? text : `${day}T00:00`);
  }
  return instantOf(Date.parse(`${day}T${clock}Z`), SERVICE_ZONE);
}

/**
 * Converts an instant to clock time in `zone`: the local fields of the result (`getHours()` etc.) hold what clocks show
 * there. An invalid date stays as it is.
 */
export function clockIn(zone: string, time: Date): Date {
  if (!isTime(time)) {
    return time;
  }
  const shown = new Date(time.getTime() + offsetIn(zone, time) * MINUTE);
  return new Date(shown.toISOString().replace('Z', ''));
}

/** The reverse of `clockIn`: the instant at which clocks in `zone` show the local fields of `clock`. */
export function timeIn(zone: string, clock: Date): Date {
  return instantOf(clock.getTime() - clock.getTimezoneOffset() * MINUTE, zone);
}

/**
 * Minutes by which a time zone is ahead of UTC, negative if it is behind. A zone unknown to this browser is replaced by
 * that of the service.
 */
function offsetIn(zone: string, time: Date): number {
  const offset = tzOffset(zone, time);
  return Number.isNaN(offset) ? tzOffset(SERVICE_ZONE, time) : offset;
}

/** Converts clock time in `zone` to an instant. `shown` is the timestamp that the same clock time has in UTC. */
function instantOf(shown: number, zone: string): Date {
  // Approximate the instant with the offset at `shown`. That is close enough to find the exact offset, even next to a
  // daylight saving change.
  const approximate = new Date(shown - offsetIn(zone, new Date(shown)) * MINUTE);
  return new Date(shown - offsetIn(zone, approximate) * MINUTE);
}

/** Formats a day for the service, such as "2026-03-05". `readTime` reads it as the same day in every zone. */
export function getDateString(date: Date): string {
  const [month, day] = [date.getMonth() + 1, date.getDate()].map((part) => String(part).padStart(2, '0'));
  return `${date.getFullYear()}-${month}-${day}`;
}

/** Whether a text is a valid day such as "2026-03-05". */
export const isDayString = (text: string): boolean => getDateString(readTime(text)) === text;

type Period = Record<'start' | 'end', Date>;

/**
 * Reads the start and the end of an event. If both are midnight in the zone of the service, or the start is and there
 * is no end, the event takes whole days. The result is then midnight in the reader's zone, so that all readers see the
 * same days.
 */
export function readPeriod(start = '', end = ''): Period {
  const instants = { start: readTime(start), end: readTime(end) };
  const clocks = { start: clockOf(instants.start), end: clockOf(instants.end) };
  return areDays(clocks) ? clocks : instants;
}

/** The reverse of `readPeriod`: start and end as the service expects them, `''` for a missing one. */
export function writePeriod(start: Date | undefined, end: Date | undefined): Record<'start' | 'end', string> {
  const isDays = start && areDays({ start, end: end ?? new Date(NaN) });
  const write = (time?: Date) => toIsoText(isDays && time ? timeIn(SERVICE_ZONE, time) : time);
  return { start: write(start), end: write(end) };
}

/** Converts an instant to clock time in the zone of the service, as `clockIn` does. */
export const clockOf = (time: Date): Date => clockIn(SERVICE_ZONE, time);

/**
 * Today in the time zone of the service, such as "2026-03-05". For the reader it may still be yesterday or already
 * tomorrow.
 */
export const serviceDay = (now = new Date()): string => getDateString(clockOf(now));

export const isTime = (date: Date): boolean => !Number.isNaN(date.getTime());

/** "2026-03-05T09:00:00.000Z", or '' for a missing or invalid time. */
export const toIsoText = (time: Date | undefined): string => (time && isTime(time) ? time.toISOString() : '');

const areDays = ({ start, end }: Period): boolean =>
  start.getTime() === startOfDay(start) &&
  (!isTime(end) || (end > start && end.getTime() === startOfDay(end)));

/**
 * Reads a day that a user typed, such as "5/7/21", "5 luglio" or "July 5, 2021". Without a year, returns the first such
 * day that isn't before `since`.
 */
export function readDay(text: string, since = new Date()): Date | undefined {
  const numbers = [...(text.match(/\d+/g) ?? [])];
  if (numbers[0]?.length === 4) {
    numbers.reverse();
  }
  // "mar" can mean Tuesday or March. A weekday stands before the month, so the last match is the month.
  const named = (text.toLowerCase().match(/\p{L}{3,}/gu) ?? []).map(monthNamed).filter(Boolean).at(-1);
  if (named) {
    numbers.splice(1, 0, String(named));
  }
  const [day, month, year, ...others] = numbers;
  if (others.length > 0 || (year && year.length !== 2 && year.length !== 4)) {
    return undefined;
  }
  // Without a year, look several years ahead: the next February 29 may be up to eight years away.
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

/**
 * Reads a birthday that a user typed. The year is required, and two digits mean a year in the past: "7/3/40" is in
 * 1940.
 */
export function readBirthday(text: string): Date | undefined {
  const day = readDay(text, new Date(NaN));
  if (day && day > new Date() && !/\d{4}/.test(text)) {
    day.setFullYear(day.getFullYear() - 100);
  }
  return day && day <= new Date() ? day : undefined;
}

/** Reads a time of day that a user typed, such as "9", "9.30", "930" or "2:30 pm". Returns minutes since midnight. */
export function readClock(text: string): number | undefined {
  const [, hour, minute = 0, meridiem] =
    /^(\d{1,2})(?:[\s.:,h]?(\d\d))?\s*(?:([ap])\.?m\.?)?$/i.exec(text.trim()) ?? [];
  const isAfternoon = meridiem?.toLowerCase() === 'p';
  // Ignore "PM" after a 24-hour time: users change "2:30 PM" into "14:30 PM".
  const hours = meridiem && Number(hour) <= 12 ? (Number(hour) % 12) + (isAfternoon ? 12 : 0) : Number(hour);
  return hours < 24 && Number(minute) < 60 ? hours * 60 + Number(minute) : undefined;
}

/**
 * Returns the time on `day` at which the local clock shows `minutes` after midnight. A daylight saving change on that
 * day doesn't shift it.
 */
export const atMinutes = (day: Date, minutes: number): Date =>
  new Date(day.getFullYear(), day.getMonth(), day.getDate(), 0, minutes);

/** Cuts off the seconds, which time fields don't show. */
export const toMinute = (time: Date): Date => atMinutes(time, time.getHours() * 60 + time.getMinutes());

/** Short date: "05 lug 2021". */
export function formatDate(date: Date, lang: Language): string {
  if (!isTime(date)) {
    return '';
  }
  const { day, month, year } = shortParts(date, lang);
  return `${day} ${month} ${year}`;
}

/** Short date and time: "05 lug 2021, 14:30" */
export function formatDateTime(date: Date, lang: Language): string {
  return isTime(date) ? `${formatDate(date, lang)}, ${formatTime(date, lang)}` : '';
}

/** "05/07/2021 14:30" in every language, for tables in which readers compare one time with another. */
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

/** Long date: "lunedì 5 luglio 2021". */
export function formatDay(date: Date, lang: Language): string {
  return format(date, lang, { weekday: 'long', day: 'numeric', month: 'long', year: 'numeric' });
}

/** "05 lug 2021, 14:30:12", for records that are written several times a minute. */
export function formatSecond(date: Date, lang: Language): string {
  const time = formatOf(lang === 'it' ? 'it-IT' : 'en-US', { timeStyle: 'medium' });
  return isTime(date) ? `${formatDate(date, lang)}, ${time.format(date)}` : '';
}

/** Long date and time: "lunedì 5 luglio 2021, 14:30" */
export function formatDayTime(date: Date, lang: Language): string {
  return isTime(date) ? `${formatDay(date, lang)}, ${formatTime(date, lang)}` : '';
}

/** "05 luglio 2021", for text fields. A weekday would be wrong as soon as the user types another day. */
export function formatFieldDate(date: Date, lang: Language): string {
  const month = format(date, lang, { month: 'long' });
  return month && `${String(date.getDate()).padStart(2, '0')} ${month} ${date.getFullYear()}`;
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
  return isTime(date) ? `${date.getDate()} ${shortParts(date, lang).month}` : '';
}

/** "lun", "lunedì" */
export function formatWeekday(date: Date, lang: Language, weekday: 'short' | 'long' = 'short'): string {
  return format(date, lang, { weekday });
}

/** Names of the weekdays, beginning with Sunday. */
export const weekdays = (lang: Language, weekday: 'short' | 'long'): string[] =>
  [1, 2, 3, 4, 5, 6, 7].map((day) => formatWeekday(new Date(2017, 0, day), lang, weekday));

/** "9:05" in Italian, "9:05 AM" in English. For narrow places: `formatTime` writes "09:05" in Italian. */
export function formatClock(date: Date, lang: Language): string {
  const minutes = String(date.getMinutes()).padStart(2, '0');
  return lang === 'it' && isTime(date) ? `${date.getHours()}:${minutes}` : formatTime(date, lang);
}

/**
 * Time of something past: "oggi, 14:30" or "yesterday, 2:30 PM". Older times have no hour: "05 lug 2021".
 */
export function formatMoment(date: Date, lang: Language, now: number): string {
  if (!isTime(date)) {
    return '';
  }
  // A time in the future comes from a clock that is ahead of this one. Show it as today.
  const days = Math.min(daysAhead(date, now), 0);
  const day = formatNearDay(date, days, lang);
  return days < -1 ? day : `${day}, ${formatTime(date, lang)}`;
}

/** Past or future time, always with its hour: "domani, 18:00" or "05 Jul 2021, 6:00 PM" */
export function formatPunctually(text: string | undefined, lang: Language, now: number): string {
  const date = readTime(text);
  return !isTime(date) ? '' : `${formatNearDay(date, daysAhead(date, now), lang)}, ${formatTime(date, lang)}`;
}

/** "14:30", "2:30 PM" */
export function formatTime(date: Date, lang: Language): string {
  const clock = formatOf(lang === 'it' ? 'it-IT' : 'en-US', { timeStyle: 'short' });
  return isTime(date) ? clock.format(date) : '';
}

/** Parts of a date for a calendar sheet, which shows them one below the other. `undefined` for an invalid date. */
export function dateParts(date: Date, lang: Language): (ShortParts & { time: string }) | undefined {
  if (!isTime(date)) {
    return undefined;
  }
  return { time: formatTime(date, lang), ...shortParts(date, lang) };
}

/** Short texts for the parts of a date, such as "lun", "05", "lug" and "2021". */
type ShortParts = Record<'weekday' | 'day' | 'month' | 'year', string>;

function shortParts(date: Date, lang: Language): ShortParts {
  const options = { weekday: 'short', day: '2-digit', month: 'short', year: 'numeric' } as const;
  const parts = formatOf(lang, options).formatToParts(date);
  return Object.fromEntries(parts.map(({ type, value }) => [type, value])) as ShortParts;
}

const DAY = 86_400_000;

const daysAhead = (date: Date, now: number): number =>
  Math.round((startOfDay(date) - startOfDay(new Date(now))) / DAY);

/** "yesterday", "today" or "tomorrow", and for all other days a short date: "05 Jul 2021". `days` counts from today. */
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

/** Whether `first` lies on an earlier day than `second`. */
export const hasDateExceeded = (first: Date, second: Date): boolean => startOfDay(first) < startOfDay(second);

/** Number of the month, from 1 to 12, whose Italian or English name begins with `word`. 0 if there is none. */
function monthNamed(word: string): number {
  const isNamed = (month: number) =>
    (['it', 'en'] as const).some((lang) =>
      format(new Date(2021, month, 1), lang, { month: 'long' })
        .toLowerCase()
        .startsWith(word),
    );
  return [0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11].findIndex(isNamed) + 1;
}

/** Completes a year of two digits. More than 20 years ahead is unlikely, so "85" becomes 1985. */
function fullYear(year: string): number {
  const nearest = year.length === 4 ? Number(year) : 2000 + Number(year);
  return year.length === 2 && nearest > new Date().getFullYear() + 20 ? nearest - 100 : nearest;
}

const spans: readonly [Intl.RelativeTimeFormatUnit, seconds: number][] = [
  ['year', 31_557_600],
  ['month', 2_629_800],
  ['day', 86_400],
  ['hour', 3_600],
  ['minute', 60],
];

/** Age of something: "3 minuti fa". Less than a minute, or a time in the future, is "ora". */
export function formatAge(date: Date, lang: Language, now: number): string {
  if (!isTime(date)) {
    return '';
  }
  const age = (now - date.getTime()) / 1000;
  const span = spans.find(([, seconds]) => age >= seconds);
  if (!span) {
    return new Intl.RelativeTimeFormat(lang, { numeric: 'auto' }).format(0, 'second');
  }
  const [unit, seconds] = span;
  return new Intl.RelativeTimeFormat(lang).format(-Math.floor(age / seconds), unit);
}

function format(date: Date, lang: Language, parts: Intl.DateTimeFormatOptions): string {
  return isTime(date) ? formatOf(lang === 'it' ? 'it-IT' : 'en-GB', parts).format(date) : '';
}

const formats = new Map<string, Intl.DateTimeFormat>();

/** Returns a cached formatter. Creating one takes a hundred times longer than using it, and lists show many dates. */
function formatOf(locale: string, parts: Intl.DateTimeFormatOptions): Intl.DateTimeFormat {
  // The offset is part of the key: a formatter keeps the zone in which it was created, but the reader may travel.
  const key = `${locale} ${new Date().getTimezoneOffset()} ${JSON.stringify(parts)}`;
  const found = formats.get(key) ?? new Intl.DateTimeFormat(locale, parts);
  formats.set(key, found);
  return found;
}
