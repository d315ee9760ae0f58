import type { Language } from '../../../contract/basics';

/** "19,99 €", as the reader writes it. */
export function formatMoney(amount: number | string, currency: string, lang: Language): string {
  const form = { style: 'currency', currency, minimumFractionDigits: 2, maximumFractionDigits: 2 } as const;
  return new Intl.NumberFormat(lang, form).format(Number(amount));
}
