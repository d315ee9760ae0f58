import { wallClock } from '../../clock';
import { dateOf } from '../../data/days';
import { entries } from '../../data/many';

/** From when a machine went on until it went off. Times are seconds of the day. */
export interface Run {
  readonly index: number;
  readonly start: number;
  readonly end: number;
  readonly program: string;
  /** How many parts the day had brought before, and after it. */
  readonly before: number;
  readonly done: number;
  /** When each of its own was finished. */
  readonly parts: readonly number[];
}

/** How a machine works. */
export interface Pace {
  /** How often it goes on in a day. */
  readonly runs: number;
  /** The same, on the day when the contact at its door is loose. */
  readonly looseRuns?: number;
  /** Seconds for a part. */
  readonly part: number;
  readonly programs: readonly string[];
}

type Span = readonly [from: number, to: number];

const HOUR = 3600;
const DAY = 24 * HOUR;
const MONTH = 31;

/** "06:10:00" */
export const clockTime = (second: number): string => new Date(second * 1000).toISOString().slice(11, 19);

export const timeOn = (day: string, second: number): string => `${day} ${clockTime(second)}`;

const secondAt = (time: string): number => Date.parse(`1970-01-01T${time}Z`) / 1000;

/**
 * Three a day, each with a break. That of the night is the hour which the clocks skip or repeat, so that nothing happens at
 * a time that never was, or was twice.
 */
const shifts = (morning: string): readonly Span[] =>
  entries(`00:00-02:00, 03:00-06:00, ${morning}, 14:10-18:00, 18:30-22:00, 22:10-24:00`).map((span) => {
    const [from, to] = span.split('-').map(secondAt);
    return [from, to];
  });

const usualShifts = shifts('06:10-10:00, 10:20-14:00');
/** The air ran out soon after six, and came back after noon. */
const standstill = shifts('06:10-07:20, 12:40-14:00');

/** Both of last week, and never a Sunday. */
const standstillDay = (): string => dateOf('mar-1');
const looseDay = (): string => dateOf('gio-1');

/** Nobody works on Sundays, but today: whoever tries it out on one wants to see something. */
function shiftsOn(day: string): readonly Span[] {
  const today = dateOf('0');
  const isInMonth = day > dateOf(String(-MONTH)) && day <= today;
  const isSunday = new Date(day).getUTCDay() === 0;
  if (!isInMonth || (isSunday && day !== today)) {
    return [];
  }
  return day === standstillDay() ? standstill : usualShifts;
}

/** What it has counted up to now: the last second of the day that there is anything to tell of. */
export function lastSecond(day: string): number {
  const [today, time] = wallClock(Date.now()).split(' ');
  return day === today ? secondAt(time) : DAY;
}

/** Between 0 and 1: the same at each start, and another one for each seed. */
function chance(seed: number): number {
  const value = Math.sin(seed) * 43_758.5453;
  return value - Math.floor(value);
}

/** Grows by one each day. */
export const dayNumber = (day: string): number => Date.parse(day) / (DAY * 1000) - 20_000;

/** All that a machine does on a day, "2026-03-05", also what is still to come. */
export function runsOn(day: string, { runs: usual, looseRuns = usual, part, programs }: Pace): Run[] {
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
      // The first one begins with the day, so that there is something to see at any hour.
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
