import { Pipe, PipeTransform } from '@angular/core';

import type { Language } from '../../../contract/basics';
import { formatDate, isTime, readTime } from '../../core/dates';

const DAY = /^\d{4}-\d\d-\d\d$/;
/** A year or a month, such as "1503" or "1503-04". Browsers would read it as its first day. */
const LONGER = /^\d{4}(-\d\d)?$/;
/** Cache of formatted days: formatting is slow, and tables repeat the same days. */
const written = new Map<string, string>();

/** Formats a day such as "2026-03-05", with or without a time, as "05 mar 2026". Returns any other text unchanged. */
export function dayText(day: string, lang: Language): string {
  const key = lang + day;
  const known = written.get(key);
  if (known) {
    return known;
  }
  const date = day && !LONGER.test(day) ? readTime(day) : undefined;
  const text = date && isTime(date) ? formatDate(date, lang) : day;
  // Cache nothing but days. Other text may be personal, and the cache stays after signing out.
  if (DAY.test(day)) {
    written.set(key, text);
  }
  return text;
}

/** Pure pipe for `dayText`, so that a day is formatted only once, however often change detection runs. */
@Pipe({ name: 'day' })
export class DayPipe implements PipeTransform {
  transform(day: string, lang: Language): string {
    return dayText(day, lang);
  }
}
