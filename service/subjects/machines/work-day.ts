import { wallClock } from '../../clock';
import { dateOf } from '../../data/days';
import { entries } from '../../data/many';

/** The time from switching a machine on to switching it off. Times are seconds since midnight. */
export interface Run {
  readonly index: number;
  readonly start: number;
  readonly end: number;
  readonly program: string;
  /** Parts finished on this day: `before` the run started, and `done` when it ended. */
  readonly before: number;
  readonly done: number;
  /** When each part of this run was finished. */
  readonly parts: readonly number[];
}

/** How fast a machine works, and on what. */
export interface Pace {
  /** How often the machine is switched on in a day. */
  readonly runs: number;
  /** Replaces `runs` on the day on which a loose door contact keeps switching the machine off. */
  readonly looseRuns?: number;
  /** Seconds that a part takes. */
  readonly secondsPerPart: number;
  readonly programs: readonly string[];
}

type Span = readonly [from: number, to: number];

const HOUR = 3600;
const DAY = 24 * HOUR;
const MONTH = 31;

/** Formats seconds since midnight, such as "06:10:00". */
export const clockTime = (second: number): string => new Date(second * 1000).toISOString().slice(11, 19);

export const timeOn = (day: string, second: number): string => `${day} ${clockTime(second)}`;

const secondAt = (time: string): number => Date.parse(`1970-01-01T${time}Z`) / 1000;

/**
 * Three shifts a day, each with a break. The night shift has it from 2 to 3 o'clock, when the clocks may change, so
 * that the time of every event is unambiguous.
 */
const shifts = (morning: string): readonly Span[] =>
  entries(`00:00-02:00, 03:00-06:00, ${morning}, 14:10-18:00, 18:30-22:00, 22:10-24:00`).map((span) => {
    const [from, to] = span.split('-').map(secondAt);
    return [from, to];
  });

const usualShifts = shifts('06:10-10:00, 10:20-14:00');
/** Shifts of the day without compressed air from 7:20 to 12:40. */
const standstill = shifts('06:10-07:20, 12:40-14:00');

/** Days with special events: Tuesday ("martedì") and Thursday ("giovedì") of last week. */
const standstillDay = (): string => dateOf('mar-1');
const looseDay = (): string => dateOf('gio-1');

/** No shifts on Sundays, except for today, so that there is always some data to look at. */
function shiftsOn(day: string): readonly Span[] {
  const today = dateOf('0');
  const isInMonth = day > dateOf(String(-MONTH)) && day <= today;
  const isSunday = new Date(day).getUTCDay() === 0;
  if (!isInMonth || (isSunday && day !== today)) {
    return [];
  }
  return day === standstillDay() ? standstill : usualShifts;
}

/** Returns the last second of the day for which there is data: the current one if it is today. */
export function lastSecond(day: string): number {
  const [today, time] = wallClock(Date.now()).split(' ');
  return day === today ? secondAt(time) : DAY;
}

/** Returns a pseudo-random number between 0 and 1 that is always the same for the same seed. */
function chance(seed: number): number {
  const value = Math.sin(seed) * 43_758.5453;
  return value - Math.floor(value);
}

/** Consecutive number of a day. */
export const dayNumber = (day: string): number => Date.parse(day) / (DAY * 1000) - 20_000;

/**
 * Returns all runs of a machine on a day such as "2026-03-05". Those of today include runs that haven't started yet.
 */
export function runsOn(
  day: string,
  { runs: usual, looseRuns = usual, secondsPerPart: part, programs }: Pace,
): Run[] {
  const count = day === looseDay() ? looseRuns : usual;
  const shifts = shiftsOn(day);
  const workTime = shifts.reduce((sum, [from, to]) => sum + to - from, 0);
  const seed = dayNumber(day);
  const runs: Run[] = [];
  let [shiftTime, runTime] = [0, 0];
  for (const [from, to] of shifts) {
    shiftTime += to - from;
    const first = runs.length;
    const last = Math.round((count * shiftTime) / workTime);
    const slot = (to - from) / (last - first);
    for (let index = first; index < last; index += 1) {
      // The first run starts exactly at midnight, so that there is some data at any hour of today.
      const start = Math.floor(from + slot * (index - first + (index && 0.1 * chance(seed + index))));
      const length = Math.floor(slot * (0.5 + 0.35 * chance(seed * part + index)));
      const before = Math.floor(runTime / part);
      const done = Math.floor((runTime + length) / part);
      const began = start - runTime;
      runs.push({
        index,
        start,
        end: start + length,
        program: programs[(seed + Math.floor(start / (2.5 * HOUR))) % programs.length],
        before,
        done,
        parts: Array.from({ length: done - before }, (_, turn) => began + (before + turn + 1) * part),
      });
      runTime += length;
    }
  }
  return runs;
}
