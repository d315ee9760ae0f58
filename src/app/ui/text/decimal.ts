import type { Language } from '../../../contract/basics';

/** "1.250" is more than a thousand to some, and hardly more than one to others. */
const isUnclear = (text: string): boolean => /^[1-9]\d{0,2}[.,]\d{3}$/.test(text);

/** A number as people type it, with a comma or a point. What can be read in two ways, or not at all, is none. */
export function readDecimal(typed: string): number | undefined {
  const text = typed.trim();
  const isNumber = /^(\d+[.,]?\d*|[.,]\d+)$/.test(text) && !isUnclear(text);
  return isNumber ? Number(text.replace(',', '.')) : undefined;
}

/** Both numbers that somebody may have meant, where there are two. */
export function bothReadings(typed: string): [number, number] | undefined {
  const text = typed.trim();
  return isUnclear(text) ? [Number(text.replace(/[.,]/, '')), Number(text.replace(',', '.'))] : undefined;
}

/** For a field, as its reader writes it: "12,5". `readDecimal` understands it, whatever the language. */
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
