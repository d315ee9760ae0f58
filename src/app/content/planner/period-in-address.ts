import { WritableSignal, computed, effect, inject, untracked } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { isSameDay } from 'date-fns';
import { auditTime, filter } from 'rxjs';

import { getDateString, isDayString, readTime } from '../../core/dates';
import { OpenPage } from '../../core/open-page';
import { PeriodName, periods } from './period';

/**
 * Minimum time between two changes of the URL, in milliseconds. Browsers limit how often it may change, and holding an
 * arrow key down changes the day very quickly.
 */
const MIN_INTERVAL = 150;

/**
 * Reads the period, the day and whether that day is open from the URL, and writes changes back, so that the planner
 * looks the same after a reload. Today's date is never written: tomorrow that URL would open a past day.
 *
 * The history entry is replaced, so that Back leaves the planner instead of going through all months.
 */
export function keepPeriodInAddress(
  shown: WritableSignal<PeriodName>,
  date: WritableSignal<Date>,
  isDayOpen: WritableSignal<boolean>,
): void {
  const openPage = inject(OpenPage);
  const query = computed(() => ({
    view: shown() === 'month' ? null : shown(),
    day: isSameDay(date(), new Date()) ? null : getDateString(date()),
    open: isDayOpen() ? 'yes' : null,
  }));
  const read = () => {
    const { view, day, open } = openPage.query();
    const names = Object.keys(periods) as PeriodName[];
    shown.set(names.find((name) => name === view) ?? 'month');
    date.set(isDayString(String(day)) ? readTime(String(day)) : new Date());
    isDayOpen.set(open === 'yes');
  };

  read();
  let lastRead = openPage.visit();
  effect(() => {
    lastRead = openPage.visit();
    untracked(() => openPage.says(query()) || read());
  });
  toObservable(query)
    .pipe(
      auditTime(MIN_INTERVAL),
      // If the user has just gone back, the URL has to be read first, instead of being replaced by the former one.
      filter(() => openPage.visit() === lastRead),
      takeUntilDestroyed(),
    )
    .subscribe(() => void openPage.want(query(), { replaceUrl: true }));
}
