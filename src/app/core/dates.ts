import type { Language } from '../../contract/records';

/** A point in time as the service writes it, "YYYY-MM-DD HH:mm:ss", is its wall clock: local time here. */
export function readTime(text: string): Date {
  return new Date(text.replace(' ', 'T'));
}

/** "lunedì 5 luglio 2021" */
export function formatDay(date: Date, lang: Language): string {
  return format(date, lang, { weekday: 'long', day: 'numeric', month: 'long', year: 'numeric' });
}

/** What a date field holds: "05-luglio-2021". */
export function formatFieldDate(date: Date, lang: Language): string {
  const month = format(date, lang, { month: 'long' });
  return `${String(date.getDate()).padStart(2, '0')}-${month}-${date.getFullYear()}`;
}

function format(date: Date, lang: Language, parts: Intl.DateTimeFormatOptions): string {
  return new Intl.DateTimeFormat(lang === 'it' ? 'it-IT' : 'en-GB', parts).format(date);
}
