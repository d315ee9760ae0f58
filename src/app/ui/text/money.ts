import type { Language } from '../../../contract/basics';

const formats = new Map<string, Intl.NumberFormat>();

/** "19,99 €", as the reader writes it. */
export function formatMoney(amount: number | string, currency: string, lang: Language): string {
  const key = `${lang} ${currency}`;
  // To make one takes long, and a table may show hundreds of prices.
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
