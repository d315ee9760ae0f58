import { WritableSignal, computed, effect, inject, untracked } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { isSameDay } from 'date-fns';
import { auditTime } from 'rxjs';

import { getDateString, isDayString, readTime } from '../../core/dates';
import { OpenPage } from '../../core/open-page';
import { PeriodName, periods } from './period';

/** In milliseconds. An arrow key that is held down leads through more days than a browser lets into the address. */
const PAUSE = 150;

/**
 * The planner begins with what its address asks for, and keeps there what is shown: a reload and whoever comes back see the
 * same. Only the present day is left out, which is another one tomorrow. The way back leads past all months that one has
 * turned through.
 */
export function keepPeriodInAddress(shown: WritableSignal<PeriodName>, date: WritableSignal<Date>): void {
  const openPage = inject(OpenPage);
  const query = computed(() => ({
    view: shown() === 'month' ? null : shown(),
    day: isSameDay(date(), new Date()) ? null : getDateString(date()),
  }));
  const read = () => {
    const { view, day } = openPage.query();
    const names = Object.keys(periods) as PeriodName[];
    shown.set(names.find((name) => name === view) ?? 'month');
    date.set(isDayString(String(day)) ? readTime(String(day)) : new Date());
  };

  read();
  effect(() => {
    openPage.visit();
    untracked(() => openPage.says(query()) || read());
  });
  toObservable(query)
    .pipe(auditTime(PAUSE), takeUntilDestroyed())
    .subscribe((query) => void openPage.want(query, { replaceUrl: true }));
}
