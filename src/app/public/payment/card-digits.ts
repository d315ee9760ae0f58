import type { TextKey } from '../../startup/translations';

/** Removes spaces and hyphens, with which card numbers are often pasted. */
export const digitsOf = (text: string): string => text.replace(/[\s-]/g, '');

/** Returns the error message for a text that should have `least` to `most` digits, `undefined` if it is valid. */
export function digitsError(
  text: string,
  { least = 1, most }: { least?: number; most: number },
): TextKey | undefined {
  const digits = digitsOf(text);
  if (!/^\d*$/.test(digits)) {
    return 'INSIDE_PAGE.ORGANIZATIONS.ADD_CARD_PANEL.ONLY_DIGITS';
  }
  if (digits.length > most) {
    return 'INSIDE_PAGE.ORGANIZATIONS.ADD_CARD_PANEL.TOO_LONG';
  }
  return digits.length < least ? 'INSIDE_PAGE.ORGANIZATIONS.ADD_CARD_PANEL.TOO_SMALL' : undefined;
}
