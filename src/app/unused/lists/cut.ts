/** A text that is shortened for a narrow space, together with the original. */
export interface ShortenedText {
  readonly shown: string;
  /** The full text, for tooltips and screen readers. */
  readonly whole: string;
}

/** Returns the first characters of a text, without splitting surrogate pairs, such as most emojis. */
export const firstCharacters = (text: string, count: number): string => [...text].slice(0, count).join('');

/** Cuts off a text that has more than `most` characters, and adds dots. */
export const shortenTo = (text: string, most: number): string =>
  [...text].length > most ? `${firstCharacters(text, most - 3)} ...` : text;
