/** What a narrow place shows of a text. */
export interface Cut {
  readonly shown: string;
  /** Tells the rest to whoever wants to know. */
  readonly whole: string;
}

/** The first letters of a text. Half of an emoji would be no sign at all. */
export const firstOf = (text: string, count: number): string => [...text].slice(0, count).join('');

/** No longer than that, up to the last of the dots that stand for the rest. */
export const cutTo = (text: string, most: number): string =>
  [...text].length > most ? `${firstOf(text, most - 3)} ...` : text;
