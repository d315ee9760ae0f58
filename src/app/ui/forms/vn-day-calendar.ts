import {
  ApplicationRef,
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  ViewEncapsulation,
  afterNextRender,
  inject,
  input,
  viewChild,
} from '@angular/core';
import { DateAdapter, MAT_DATE_FORMATS } from '@angular/material/core';
import { MatCalendar, MatDatepickerIntl } from '@angular/material/datepicker';

import { formatDay, formatMonth } from '../../core/dates';
import { Translations } from '../../startup/translations';
import { CalendarDays } from './calendar-days';

/** A day to choose, also by its year. It begins with the focus on the chosen one. */
@Component({
  selector: 'vn-day-calendar',
  imports: [MatCalendar],
  template: `
    <mat-calendar
      [selected]="day() ?? null"
      [startAt]="day() ?? (birthday() ? longAgo : null)"
      [minDate]="min() ?? null"
      [maxDate]="max() ?? (birthday() ? today : null)"
      [startView]="birthday() && !day() ? 'multi-year' : 'month'"
      (_userSelection)="$event.value && picked()($event.value)"
      (keydown)="holdFocus()"
    />
  `,
  styleUrl: './vn-day-calendar.scss',
  // What Material draws is beyond the reach of a view's own styles.
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
  providers: [
    { provide: DateAdapter, useClass: CalendarDays },
    {
      provide: MAT_DATE_FORMATS,
      useValue: {
        display: { monthYearLabel: formatMonth, monthYearA11yLabel: formatMonth, dateA11yLabel: formatDay },
      },
    },
    { provide: MatDatepickerIntl, useFactory: calendarWords },
  ],
})
export class VnDayCalendar {
  private readonly application = inject(ApplicationRef);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly calendar = viewChild.required<MatCalendar<Date>>(MatCalendar);

  readonly day = input<Date>();
  /** The first day that can be chosen. */
  readonly min = input<Date>();
  readonly max = input<Date>();
  /** Long ago: without one, the year is chosen first. */
  readonly birthday = input(false);
  readonly picked = input.required<(day: Date) => void>();

  protected readonly today = new Date();
  /** Most people find their year beside this one. */
  protected readonly longAgo = new Date(this.today.getFullYear() - 40, 0);

  constructor() {
    afterNextRender(() => this.calendar().focusActiveCell());
  }

  /** With a month go its days. The next one has the focus only a moment later, too late for whoever presses on. */
  protected holdFocus(): void {
    this.application.tick();
    if (document.activeElement === document.body) {
      this.host.querySelector<HTMLElement>('.mat-calendar-body-active')?.focus();
    }
  }
}

function calendarWords(): MatDatepickerIntl {
  const translations = inject(Translations);
  const words = new MatDatepickerIntl();
  return Object.assign(words, {
    formatYearRangeLabel: words.formatYearRange,
    prevMonthLabel: translations.get('MISC.PREVIOUS_MONTH'),
    nextMonthLabel: translations.get('MISC.NEXT_MONTH'),
    prevYearLabel: translations.get('MISC.PREVIOUS_YEAR'),
    nextYearLabel: translations.get('MISC.NEXT_YEAR'),
    prevMultiYearLabel: translations.get('MISC.EARLIER_YEARS'),
    nextMultiYearLabel: translations.get('MISC.LATER_YEARS'),
    switchToMonthViewLabel: translations.get('PHRASE.LABEL_1021'),
    switchToMultiYearViewLabel: translations.get('MISC.CHOOSE_YEAR'),
  });
}
