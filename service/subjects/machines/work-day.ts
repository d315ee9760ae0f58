import { wallClock } from '../../clock';
import { dateOf } from '../../data/days';

/** From when a machine went on until it went off. Times are seconds of the day. */
export interface Run {
  readonly index: number;
  readonly start: number;
  readonly end: number;
  readonly program: string;
  /** What the day had brought before, and what it had brought then. */
  readonly before: number;
  readonly done: number;
  /** When each of its parts was finished. */
  readonly parts: readonly number[];
}

/** How a machine works. */
export interface Pace {
  /** How often it goes on in a day. */
  readonly runs: number;
  /** Seconds for a part. */
  readonly part: number;
  readonly programs: readonly string[];
}

type Span = readonly [from: number, to: number];

const DAY = 24 * 3600;
const MONTH = 31;

const spans = (times: string): Span[] =>
  times.split(' ').map((span) => {
    const [from, to] = span.split('-').map((time) => {
      const [hours, minutes] = time.split(':').map(Number);
      return hours * 3600 + minutes * 60;
    });
    return [from, to];
  });

/** Three shifts, each with its break. */
const SHIFTS = spans('0:00-2:00 2:30-6:00 6:10-10:00 10:20-14:00 14:10-18:00 18:30-22:00 22:10-24:00');
const STANDSTILL = spans('0:00-2:00 2:30-6:00 6:10-7:20 12:40-14:00 14:10-18:00 18:30-22:00 22:10-24:00');

/** Of last week: neither is ever a Sunday. */
export const standstillDay = (): string => dateOf('mar-1');
export const busiestDay = (): string => dateOf('gio-1');

/** Nobody works on Sundays, but today: whoever tries it out on one wants to see something. */
function shiftsOn(day: string): readonly Span[] {
  const today = dateOf('0');
  const isWorkday = day === today || new Date(day).getUTCDay() !== 0;
  if (!isWorkday || day > today || day <= dateOf(String(-MONTH))) {
    return [];
  }
  return day === standstillDay() ? STANDSTILL : SHIFTS;
}

/** The same at each start, and different for all. */
function chance(seed: number): number {
  const value = Math.sin(seed) * 43_758.5453;
  return value - Math.floor(value);
}

/** A day counts on from the one before. */
export const dayNumber = (day: string): number => Date.parse(day) / (DAY * 1000) - 20_000;

/** All that a machine does on a day, "2026-03-05", also what is still to come. */
export function runsOn(day: string, { runs: count, part, programs }: Pace): Run[] {
  const shifts = shiftsOn(day);
  const slot = shifts.reduce((sum, [from, to]) => sum + to - from, 0) / count;
  const seed = dayNumber(day);
  const runs: Run[] = [];
  let [shift, workedBefore, seconds] = [0, 0, 0];
  for (let index = 0; index < count && shifts.length > 0; index += 1) {
    // It begins with the day, so that there is something to see at any hour.
    const worked = slot * (index + (index && 0.1 * chance(seed + index)));
    while (worked - workedBefore >= shifts[shift][1] - shifts[shift][0]) {
      workedBefore += shifts[shift][1] - shifts[shift][0];
      shift += 1;
    }
    const [from, to] = shifts[shift];
    const start = Math.floor(from + worked - workedBefore);
    const length = Math.floor(slot * (0.5 + 0.35 * chance(seed * 3 + index)));
    const end = Math.max(start + 1, Math.min(start + length, to));
    const before = Math.floor(seconds / part);
    const done = Math.floor((seconds + end - start) / part);
    const began = start - seconds;
    const parts = Array.from({ length: done - before }, (_, turn) => began + (before + turn + 1) * part);
    const program = programs[(seed + Math.floor(start / 9000)) % programs.length];
    runs.push({ index, start, end, program, before, done, parts });
    seconds += end - start;
  }
  return runs;
}

/** "2026-03-05 06:10:00" */
export const timeOn = (day: string, second: number): string =>
  `${day} ${[second / 3600, (second / 60) % 60, second % 60].map((part) => String(Math.floor(part)).padStart(2, '0')).join(':')}`;

/** Nothing is told before it has happened. */
export const hasBeen = (time: string): boolean => time <= wallClock(Date.now());
