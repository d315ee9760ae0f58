import { Injectable, inject } from '@angular/core';
import { NativeDateAdapter } from '@angular/material/core';

import { formatDay, weekdays } from '../../core/dates';
import { Translations } from '../../startup/translations';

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
    // A single letter would stand for two days.
    return weekdays(this.lang, style === 'long' ? 'long' : 'short');
  }

  override format(date: Date, format: typeof formatDay): string {
    return format(date, this.lang);
  }
}
