import { Pipe, PipeTransform } from '@angular/core';

import type { Language } from '../../../contract/basics';
import { formatDate, isTime, readTime } from '../../core/dates';

const written = new Map<string, string>();

/** "2026-03-05" as "05 mar 2026", and whatever is no day as it is. */
export function dayText(day: string, lang: Language): string {
  // A table asks for the same days each time that it is looked through, and to write one takes long.
  const key = lang + day;
  const text = written.get(key) ?? write(day, lang);
  written.set(key, text);
  return text;
}

function write(day: string, lang: Language): string {
  const date = day ? readTime(day) : undefined;
  return date && isTime(date) ? formatDate(date, lang) : day;
}

/** Writes each day once, however often its table is looked through. */
@Pipe({ name: 'day' })
export class DayPipe implements PipeTransform {
  transform(day: string, lang: Language): string {
    return dayText(day, lang);
  }
}
