import type { TextKey } from '../../startup/translations';

/** Numbers are printed on cards in groups, and pasted as they were copied. */
export const digitsOf = (text: string): string => text.replace(/[\s-]/g, '');

/** What is wrong with a text that should be as many digits. */
export function slipIn(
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
