import { Injectable, inject } from '@angular/core';
import { NativeDateAdapter } from '@angular/material/core';

import { formatWeekday } from '../../core/dates';
import { Translations } from '../../startup/translations';

type Format = typeof formatWeekday;

/** Lets Material's calendar write dates as all others are written here. Its weeks begin on Monday. */
@Injectable()
export class CalendarDays extends NativeDateAdapter {
  private readonly lang = inject(Translations).lang();

  constructor() {
    super();
    this.setLocale(this.lang);
  }

  override getFirstDayOfWeek(): number {
    return 1;
  }

  override getDayOfWeekNames(style: 'long' | 'short' | 'narrow'): string[] {
    // The 1st of January 2017 was a Sunday, with which the calendar counts from. A single letter would mean two days.
    return [1, 2, 3, 4, 5, 6, 7].map((day) =>
      formatWeekday(new Date(2017, 0, day), this.lang, style === 'long' ? 'long' : 'short'),
    );
  }

  override format(date: Date, format: Format): string {
    return format(date, this.lang);
  }
}
