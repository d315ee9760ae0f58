/**
 * Converts "5/3/2026", as people write it, to "2026-03-05", and leaves that form as it is. Returns `undefined` if the
 * text isn't a valid date.
 */
export function dayFrom(text: string): string | undefined {
  const [, date, month, year] = /^(\d\d?)\/(\d\d?)\/(\d{4})$/.exec(text) ?? [];
  const day = date ? `${year}-${month.padStart(2, '0')}-${date.padStart(2, '0')}` : text;
  const isDay = /^\d{4}-\d\d-\d\d$/.test(day) && new Date(`${day}T00:00Z`).toJSON()?.startsWith(day);
  return isDay ? day : undefined;
}
