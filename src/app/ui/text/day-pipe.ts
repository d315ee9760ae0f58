import { Pipe, PipeTransform } from '@angular/core';

import type { Language } from '../../../contract/basics';
import { formatDate, isTime, readTime } from '../../core/dates';

const DAY = /^\d{4}-\d\d-\d\d$/;
/** Tables show the same days over and over, and to write one takes long. */
const written = new Map<string, string>();

/** "2026-03-05" as "05 mar 2026", and whatever is no day as it is. */
export function dayText(day: string, lang: Language): string {
  const key = lang + day;
  const known = written.get(key);
  if (known) {
    return known;
  }
  const date = day ? readTime(day) : undefined;
  const text = date && isTime(date) ? formatDate(date, lang) : day;
  // Anything else may tell of people, and would stay after they have signed out.
  if (DAY.test(day)) {
    written.set(key, text);
  }
  return text;
}

/** Writes each day once, however often its table is looked through. */
@Pipe({ name: 'day' })
export class DayPipe implements PipeTransform {
  transform(day: string, lang: Language): string {
    return dayText(day, lang);
  }
}
