/** Takes one entry out of any list. */
export type Picker = <Entry>(list: readonly Entry[]) => Entry;

/** The next turn takes the next entry, and begins again behind the last one. */
export const pickAt =
  (turn: number): Picker =>
  (list) =>
    list[turn % list.length];

/**
 * Believable rows in any number, out of a few lists and the same at each start. Lists whose lengths have no common
 * factor make the most of it: with 7 first names and 9 surnames, the first 63 people are all different.
 */
export const many = <Row>(count: number, row: (pick: Picker, index: number) => Row): Row[] =>
  Array.from({ length: count }, (_, index) => row(pickAt(index), index));

/** Of "Rovere, Noce, Faggio". */
export const entries = (text: string): string[] => text.trim().split(/,\s+/);

/** Rows are quickest written, and read, with a line for each. */
export const lines = (text: string): string[] => text.trim().split(/\s*\n\s*/);
