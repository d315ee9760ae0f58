import { formatMonth, startOfDay } from './dates';

/**
 * A day as people write it: "5/7/21", "5 luglio", "July 5, 2021". Without a year it is the next such day from `since` on.
 */
export function readDay(text: string, since = new Date()): Date | undefined {
  const numbers = [...(text.match(/\d+/g) ?? [])];
  if (numbers[0]?.length === 4) {
    numbers.reverse();
  }
  // "mar" may be a Tuesday too, but that stands before the month.
  const named = (text.toLowerCase().match(/\p{L}{3,}/gu) ?? []).map(monthNamed).filter(Boolean).at(-1);
  if (named) {
    numbers.splice(1, 0, String(named));
  }
  const [day, month, year, ...others] = numbers;
  if (others.length > 0 || (year && year.length !== 2 && year.length !== 4)) {
    return undefined;
  }
  // The 29th of February may be some years away.
  const years = year
    ? [fullYear(year)]
    : Array.from({ length: 9 }, (_, index) => since.getFullYear() + index);
  return years
    .map((each) => new Date(each, Number(month) - 1, Number(day)))
    .find(
      (date) =>
        date.getDate() === Number(day) &&
        date.getMonth() === Number(month) - 1 &&
        (year || date.getTime() >= startOfDay(since)),
    );
}

/** A time of the day as people write it, in minutes: "9", "9.30", "930", "2:30 pm". */
export function readClock(text: string): number | undefined {
  const [, hour, minute = 0, half] =
    /^(\d{1,2})(?:[\s.:,h]?(\d\d))?\s*(?:([ap])\.?m\.?)?$/i.exec(text.trim()) ?? [];
  const isAfternoon = half?.toLowerCase() === 'p';
  // Whoever changes "2:30 PM" into "14:30 PM" means it.
  const hours = half && Number(hour) <= 12 ? (Number(hour) % 12) + (isAfternoon ? 12 : 0) : Number(hour);
  return hours < 24 && Number(minute) < 60 ? hours * 60 + Number(minute) : undefined;
}

/** From 1 on; 0 for any other word. */
function monthNamed(word: string): number {
  const isNamed = (month: number) =>
    (['it', 'en'] as const).some((lang) =>
      formatMonth(new Date(2021, month, 1), lang)
        .toLowerCase()
        .startsWith(word),
    );
  return [0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11].findIndex(isNamed) + 1;
}

/** "85" was long ago: nobody plans that far. */
function fullYear(year: string): number {
  const near = year.length === 4 ? Number(year) : 2000 + Number(year);
  return year.length === 2 && near > new Date().getFullYear() + 20 ? near - 100 : near;
}
