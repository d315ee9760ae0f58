import { getDateString, readDay } from './dates';

/**
 * Converts a number to the same form, however people or the service have written it: "13", "13,00" and "013.0 €" all
 * become "13". Other text stays as it is.
 */
export function plainNumber(value: unknown): string {
  const text = String(value ?? '').trim();
  const isGrouped = /\..*,/.test(text);
  const bare = (isGrouped ? text.replaceAll('.', '') : text).replace(/[€\s]/g, '').replace(',', '.');
  // Longer ones are codes. As numbers they would lose their last digits.
  return /^-?(\d+\.?\d*|\.\d+)$/.test(bare) && bare.length < 16 ? String(Number(bare)) : text;
}

/**
 * Converts a day to the form "1990-02-03", however people or the service have written it: "3/2/1990" or "3 febbraio
 * 1990". A time after it doesn't count. Other text stays as it is, and so does a day without its year.
 */
export function plainDay(value: unknown): string {
  const text = String(value ?? '').trim();
  const day = readDay(text.replace(/[ T]\d\d:.*/, ''), new Date(NaN));
  return day ? getDateString(day) : text;
}
