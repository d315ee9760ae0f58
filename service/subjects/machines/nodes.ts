import type { Run } from './work-day';

interface Reading {
  second: number;
  value: string | number;
}

interface Part {
  /** Number of the part within the day, from 1. */
  done: number;
  /** Number of the day, as `dayNumber` returns it. */
  day: number;
}

/** A measured value of a machine. The function returns all readings of a day. */
export type Node = (runs: readonly Run[], day: number) => Reading[];

/** A value that is measured whenever a part is finished. */
export const perPart =
  (valueOf: (part: Part) => number): Node =>
  (runs, day) =>
    runs.flatMap(({ before, parts }) =>
      parts.map((second, turn) => ({ second, value: valueOf({ done: before + turn + 1, day }) })),
    );

/** A value that is measured whenever the machine is switched on or off. */
export const perSwitch =
  (on: string | number, off: string | number): Node =>
  (runs) =>
    runs.flatMap(({ start, end }) => [
      { second: start, value: on },
      { second: end, value: off },
    ]);

/** The program of the machine, with a reading whenever another one starts. */
export const perProgram = (): Node => (runs) =>
  runs
    .filter(({ program }, index) => program !== runs[index - 1]?.program)
    .map(({ start, program }) => ({ second: start, value: program }));
