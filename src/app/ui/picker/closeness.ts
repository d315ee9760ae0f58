/** Lower-case words with a space before each, so that `includes(' an')` finds "Rossi Anna" but not "Arianna". */
export const spaced = (text: string): string =>
  text
    .toLowerCase()
    .replace(/[^\p{L}\p{M}\p{N}]+|^/gu, ' ')
    .trimEnd();

/** Text of an item, converted by `spaced`. */
interface Words {
  readonly name: string;
  readonly nameAndDetail: string;
}

/** How well an item matches the typed words, from 0 for exactly its name to 4 for letters somewhere inside. */
export function rankOf({ name, nameAndDetail }: Words, typed: string): number {
  const words = typed.split(/(?= )/);
  const hasWordsOf = (text: string): boolean => words.every((word) => text.includes(word));
  const isInName = hasWordsOf(name);
  const ranks = [
    // The first name may be typed before or after the surname.
    isInName && name.length === typed.length,
    name.startsWith(typed),
    isInName,
    hasWordsOf(nameAndDetail),
    true,
  ];
  return ranks.indexOf(true);
}
