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

/** Calendar in which the user picks a day. The chosen day has the focus at first. */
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
  // Encapsulated styles wouldn't apply to the elements that Material renders.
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
    { provide: MatDatepickerIntl, useFactory: calendarTexts },
  ],
})
export class VnDayCalendar {
  private readonly application = inject(ApplicationRef);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly calendar = viewChild.required<MatCalendar<Date>>(MatCalendar);

  readonly day = input<Date>();
  /** First day that can be picked. */
  readonly min = input<Date>();
  readonly max = input<Date>();
  /** For a date of birth: asks for the year first if no day is chosen, and allows no day after today. */
  readonly birthday = input(false);
  readonly picked = input.required<(day: Date) => void>();

  protected readonly today = new Date();
  /** The calendar for a date of birth first shows the years around this date, since many users were born then. */
  protected readonly longAgo = new Date(this.today.getFullYear() - 40, 0);

  constructor() {
    afterNextRender(() => this.calendar().focusActiveCell());
  }

  /**
   * When a key leads to another month, Material replaces the days and focuses the new one only a moment later. Focus it
   * now, so that the next key press isn't lost.
   */
  protected holdFocus(): void {
    this.application.tick();
    if (document.activeElement === document.body) {
      this.host.querySelector<HTMLElement>('.mat-calendar-body-active')?.focus();
    }
  }
}

function calendarTexts(): MatDatepickerIntl {
  const translations = inject(Translations);
  const texts = new MatDatepickerIntl();
  return Object.assign(texts, {
    formatYearRangeLabel: texts.formatYearRange,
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
