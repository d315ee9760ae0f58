import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  OnInit,
  afterNextRender,
  afterRenderEffect,
  computed,
  inject,
  input,
  output,
  signal,
  untracked,
} from '@angular/core';
import { MatMenu, MatMenuContent, MatMenuItem, MatMenuTrigger } from '@angular/material/menu';
import { CalendarUtils } from 'angular-calendar';
import { addDays, differenceInCalendarDays, isSameDay } from 'date-fns';

import {
  atMinutes,
  formatClock,
  formatDay,
  formatShortDay,
  formatWeekday,
  startOfDay,
} from '../../core/dates';
import { minutes } from '../../core/minutes';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { Entry, labelOn, timedOn, timesOf } from './entries';
import { PeriodName, periods } from './period';
import { placesOf } from './places';

// All sizes are in rem, so that they grow with the user's font size.
const HOUR_HEIGHT = 3;
/** Height of a line of text on an event. `PADDING` is the space above the first line. */
const LINE_HEIGHT = 1;
const PADDING = 0.25;
const CLOCK_WIDTH = 2.75;
/** Minimum width of a day with readable text. */
const MIN_DAY_WIDTH = 5.5;
/** Minimum width of events side by side. If the day is too narrow for that, they are drawn over each other. */
const MIN_EVENT_WIDTH = 7;

/** First visible hour when the view opens. Earlier hours can be reached by scrolling. */
const FIRST_VISIBLE_HOUR = 7;

/**
 * A week or a day, hour by hour. The names of the days stay visible while the hours scroll. If not all days of a week
 * have room for text, the days scroll sideways.
 */
@Component({
  selector: 'vn-hours',
  imports: [MatMenu, MatMenuContent, MatMenuItem, MatMenuTrigger, TranslatePipe],
  templateUrl: './vn-hours.html',
  styleUrls: ['./entry.scss', './vn-hours.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    '[style.--hour.rem]': 'hourHeight',
    '[style.--clock.rem]': 'clockWidth',
    '[style.--days]': 'days().length',
    '[style.--days-in-sight]': 'daysInSight()',
  },
})
export class VnHours implements OnInit {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly calendarUtils = inject(CalendarUtils);
  protected readonly lang = inject(Translations).lang;

  readonly entries = input.required<Entry[]>();
  readonly date = input.required<Date>();
  readonly period = input.required<Exclude<PeriodName, 'month'>>();
  /** Emits the hour that the user has clicked to create an event. */
  readonly created = output<Date>();
  readonly opened = output<Entry>();

  protected readonly labelOn = labelOn;
  protected readonly hourHeight = HOUR_HEIGHT;
  protected readonly clockWidth = CLOCK_WIDTH;

  private readonly rem = parseFloat(getComputedStyle(document.documentElement).fontSize);
  private readonly now = minutes();
  /** Width available for all visible days, in rem, without the column of clock times. */
  private readonly width = signal(0);

  private readonly dates = computed(() => {
    const { start, end } = periods[this.period()];
    const first = start(this.date());
    return Array.from({ length: differenceInCalendarDays(end(first), first) + 1 }, (_, day) =>
      addDays(first, day),
    );
  });

  /**
   * Number of days visible at a time. If all days but one fit, the last one is squeezed in, too: nobody would look for
   * a single hidden day.
   */
  protected readonly daysInSight = computed(() => {
    const all = this.dates().length;
    const fittingDays = Math.max(1, Math.floor(this.width() / MIN_DAY_WIDTH));
    return fittingDays < all - 1 ? fittingDays : all;
  });

  protected readonly days = computed(() => {
    const maxColumns = Math.max(1, Math.floor(this.width() / this.daysInSight() / MIN_EVENT_WIDTH));
    return this.dates().map((date) => ({
      date,
      // When daylight saving time begins, the skipped hour keeps its row, so that all others stay in line with the
      // clock times.
      hours: Array.from({ length: 24 }, (_, hour) => atMinutes(date, 60 * hour)),
      places: placesOf(timedOn(date, this.entries()), maxColumns).map((place) => ({
        ...place,
        lines: Math.floor((((place.free - place.from) / 60) * HOUR_HEIGHT - PADDING) / LINE_HEIGHT),
      })),
    }));
  });

  /** Events of a whole day or more, in as many rows as they need. */
  protected readonly longRows = computed(() => {
    const [first] = this.dates();
    const { allDayEventRows } = this.calendarUtils.getWeekView({
      events: this.entries().filter(({ allDay }) => allDay),
      viewDate: first,
      viewStart: first,
      viewEnd: this.dates().at(-1),
      weekStartsOn: 1,
      absolutePositionedEvents: true,
      dayStart: { hour: 0, minute: 0 },
      dayEnd: { hour: 23, minute: 59 },
      hourSegments: 1,
      segmentHeight: HOUR_HEIGHT,
    });
    // If only some of the days are visible, a long event repeats its title on each day.
    const isWhole = this.daysInSight() === this.dates().length;
    return allDayEventRows.map(({ row }) =>
      row.map(({ event, offset, span }) => ({
        entry: event as Entry,
        offset,
        span,
        names: Array.from({ length: isWhole ? 1 : span }, () => event.title),
      })),
    );
  });

  /** Position of the current time, in rem below midnight. */
  protected readonly nowTop = computed(
    () => (this.now().getHours() + this.now().getMinutes() / 60) * HOUR_HEIGHT,
  );

  constructor() {
    const sizes = new ResizeObserver(() => this.measure());
    inject(DestroyRef).onDestroy(() => sizes.disconnect());
    afterNextRender(() => {
      sizes.observe(this.host);
      this.host.scrollTop = FIRST_VISIBLE_HOUR * HOUR_HEIGHT * this.rem;
    });

    let shown: PeriodName;
    afterRenderEffect(() => {
      const date = this.date();
      const period = this.period();
      // Scroll to the date if the calendar has just switched to this period, for example from a day to a week, or if
      // the date is today. When the user goes from one week to another, the same weekdays stay visible.
      if (period !== shown || isSameDay(date, new Date())) {
        untracked(() => this.showDay(date));
      }
      shown = period;
    });
  }

  ngOnInit(): void {
    this.measure();
  }

  private measure(): void {
    this.width.set(this.host.clientWidth / this.rem - CLOCK_WIDTH);
  }

  private showDay(date: Date): void {
    const before = differenceInCalendarDays(date, this.dates()[0]);
    this.host.scrollLeft = (before * this.width() * this.rem) / this.daysInSight();
  }

  protected isToday(date: Date): boolean {
    return isSameDay(date, this.now());
  }

  /** Whether the hour belongs to a past day, for which nothing can be planned. */
  protected isOver(hour: Date): boolean {
    return hour.getTime() < startOfDay(this.now());
  }

  /** Clock time beside an hour, such as "16:00" or "4 PM". "4:00 PM" would be too wide. */
  protected clock(hour: Date): string {
    const lang = this.lang();
    return lang === 'it' ? formatClock(hour, lang) : formatClock(hour, lang).replace(':00', '');
  }

  protected weekday(date: Date, length: 'short' | 'long'): string {
    return formatWeekday(date, this.lang(), length);
  }

  protected monthDay(date: Date): string {
    return formatShortDay(date, this.lang());
  }

  /** Day and month as numbers, for columns without room for the name of the month. */
  protected numbers(date: Date): string {
    return `${date.getDate()}/${date.getMonth() + 1}`;
  }

  protected fullDay(date: Date): string {
    return formatDay(date, this.lang());
  }

  protected when(entry: Entry): string {
    return `${this.fullDay(entry.start)}, ${this.times(entry)}`;
  }

  protected times(entry: Entry): string {
    return timesOf(entry, this.lang());
  }
}
