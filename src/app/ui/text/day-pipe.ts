import { Pipe, PipeTransform } from '@angular/core';

import type { Language } from '../../../contract/basics';
import { formatDate, readTime } from '../../core/dates';

/** "2026-03-05" as "05 mar 2026". A pipe writes each day once, however often its table is looked through. */
@Pipe({ name: 'day' })
export class DayPipe implements PipeTransform {
  transform(day: string, lang: Language): string {
    return day && formatDate(readTime(day), lang);
  }
}
