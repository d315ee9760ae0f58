import { formatDigits, isDayString, isTime, readTime } from '../../../core/dates';

/** "05/03/2021 09:07", or the day alone where nothing more is known. What is no time stays as it is. */
export function recordingTime(told: string | null | undefined): string {
  const text = told ?? '';
  const time = readTime(text);
  const digits = isTime(time) ? formatDigits(time) : text;
  return isDayString(text) ? digits.slice(0, 10) : digits;
}
