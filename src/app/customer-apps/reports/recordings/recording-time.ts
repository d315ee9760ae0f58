import { formatDigits, isDayString, isTime, readTime } from '../../../core/dates';

/**
 * Formats a time as "05/03/2021 09:07", or only the date if the text contains no time of day. Text that isn't a date is
 * returned unchanged.
 */
export function recordingTime(value: string | number = ''): string {
  const text = String(value);
  const time = readTime(text);
  const digits = isTime(time) ? formatDigits(time) : text;
  return isDayString(text) ? digits.slice(0, 10) : digits;
}
