import type { Language } from '../../../contract/basics';

const formats = new Map<string, Intl.NumberFormat>();

/**
 * Formats an amount in the reader's language, such as "19,99 €". Without a currency, returns the number alone; without an
 * amount, nothing.
 */
export function formatMoney(
  amount: number | string | undefined,
  currency: string | undefined,
  lang: Language,
): string {
  const number = amount === '' ? NaN : Number(amount ?? NaN);
  const key = `${lang} ${currency}`;
  // Reuse the formats: creating one is slow, and a table may show hundreds of prices.
  const format =
    formats.get(key) ??
    new Intl.NumberFormat(lang, {
      ...(currency && { style: 'currency', currency }),
      minimumFractionDigits: 2,
      maximumFractionDigits: 2,
    });
  formats.set(key, format);
  return Number.isNaN(number) ? '' : format.format(number);
}
