import type { Language } from '../../../contract/basics';

const formats = new Map<string, Intl.NumberFormat>();

/** Formats an amount in the reader's language, such as "19,99 €". */
export function formatMoney(amount: number | string, currency: string, lang: Language): string {
  const key = `${lang} ${currency}`;
  // Reuse the formats: creating one is slow, and a table may show hundreds of prices.
  const format =
    formats.get(key) ??
    new Intl.NumberFormat(lang, {
      style: 'currency',
      currency,
      minimumFractionDigits: 2,
      maximumFractionDigits: 2,
    });
  formats.set(key, format);
  return format.format(Number(amount));
}
