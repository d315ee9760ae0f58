import type { Language } from '../../../contract/basics';

/** "1.250" means 1250 in some languages and 1.25 in others. */
const isUnclear = (text: string): boolean => /^[1-9]\d{0,2}[.,]\d{3}$/.test(text);

/** Parses a number with a decimal comma or point. Returns `undefined` if the text is ambiguous or not a number. */
export function readDecimal(typed: string): number | undefined {
  const text = typed.trim();
  const isNumber = /^(\d+[.,]?\d*|[.,]\d+)$/.test(text) && !isUnclear(text);
  return isNumber ? Number(text.replace(',', '.')) : undefined;
}

/** Returns both values that an ambiguous number can have, or `undefined` if the number is clear. */
export function bothReadings(typed: string): [number, number] | undefined {
  const text = typed.trim();
  return isUnclear(text) ? [Number(text.replace(/[.,]/, '')), Number(text.replace(',', '.'))] : undefined;
}

/**
 * Formats a number for an input field, such as "12,5" in Italian. Instead of the ambiguous "1,125" it returns "1,1250",
 * which `readDecimal` can parse.
 */
export function writeDecimal(
  number: number | string | null | undefined,
  lang: Language,
  digits?: number,
): string {
  if (number === undefined || number === null || number === '') {
    return '';
  }
  const written = (minimumFractionDigits: number) =>
    new Intl.NumberFormat(lang, {
      useGrouping: false,
      minimumFractionDigits,
      maximumFractionDigits: digits ?? 10,
    }).format(Number(number));
  const text = written(digits ?? 0);
  return isUnclear(text) ? written(4) : text;
}
