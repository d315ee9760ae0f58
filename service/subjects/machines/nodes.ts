import type { Run } from './work-day';

interface Told {
  second: number;
  value: string | number;
}

interface Part {
  /** Which one of the day it was. */
  done: number;
  /** Which day it was. */
  day: number;
}

/** One of the values that a machine tells: when it did on a day, and what. */
export type Node = (runs: readonly Run[], day: number) => Told[];

/** With each part that is finished. */
export const perPart =
  (valueOf: (part: Part) => number): Node =>
  (runs, day) =>
    runs.flatMap(({ before, parts }) =>
      parts.map((second, turn) => ({ second, value: valueOf({ done: before + turn + 1, day }) })),
    );

/** Whenever the machine goes on or off. */
export const perSwitch =
  (on: string | number, off: string | number): Node =>
  (runs) =>
    runs.flatMap(({ start, end }) => [
      { second: start, value: on },
      { second: end, value: off },
    ]);

/** When another program begins. */
export const perProgram = (): Node => (runs) =>
  runs
    .filter(({ program }, index) => program !== runs[index - 1]?.program)
    .map(({ start, program }) => ({ second: start, value: program }));
