/** Picks one entry of any list. */
export type Picker = <Entry>(list: readonly Entry[]) => Entry;

/** Picks the entry at index `turn`, and starts over at the end of a list. */
export const pickAt =
  (turn: number): Picker =>
  (list) =>
    list[turn % list.length];

/**
 * Creates `count` plausible rows out of a few lists, the same ones at each start. Lists whose lengths have no common
 * factor give the most variety: with 7 first names and 9 surnames, the first 63 people are all different.
 */
export const many = <Row>(count: number, row: (pick: Picker, index: number) => Row): Row[] =>
  Array.from({ length: count }, (_, index) => row(pickAt(index), index));

/** Splits a list such as "Rovere, Noce, Faggio". */
export const entries = (text: string): string[] => text.trim().split(/,\s+/);

/** Splits a text into lines. Seed data is easiest to write and read with one row per line. */
export const lines = (text: string): string[] => text.trim().split(/\s*\n\s*/);
