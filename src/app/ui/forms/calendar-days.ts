import { Injectable, inject } from '@angular/core';
import { NativeDateAdapter } from '@angular/material/core';

import { formatDay, weekdays } from '../../core/dates';
import { Translations } from '../../startup/translations';

/** Date adapter for Material's calendar: formats dates like the rest of the client, and begins weeks on Monday. */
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
    // Never shorten the names to a single letter: "T" would stand for both Tuesday and Thursday.
    return weekdays(this.lang, style === 'long' ? 'long' : 'short');
  }

  override format(date: Date, format: typeof formatDay): string {
    return format(date, this.lang);
  }
}
