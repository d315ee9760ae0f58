/** Adds years to a date such as "2026-03-05". 29 February becomes 1 March if the other year has no such day. */
export function yearsLater(day: string, years: number): string {
  const date = new Date(day);
  date.setUTCFullYear(date.getUTCFullYear() + years);
  return date.toISOString().slice(0, 10);
}
