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
import { Entry, timedOn, timesOf, wordsOn } from './entries';
import { PeriodName, periods } from './period';
import { placesOf } from './places';

// In rem: whoever has larger letters needs more room for them.
const HOUR_HEIGHT = 3;
/** Of the words on an event, and what lies above them. */
const LINE_HEIGHT = 1;
const PADDING = 0.25;
const CLOCK_WIDTH = 2.75;
/** A day that is narrower has no room for words. */
const DAY_WIDTH = 5.5;
/** Nor have events side by side that are narrower: they look for room below each other. */
const READABLE = 7;

/** The night lies above. */
const MORNING = 7;

/**
 * A week or a day, hour by hour. The hours scroll below the names of the days, and so do the days of a week where not all
 * of them have room for words.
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
  readonly mayCreate = input.required<boolean>();
  /** A message with an event at that time is wanted. */
  readonly created = output<Date>();
  readonly opened = output<Entry>();

  protected readonly wordsOn = wordsOn;
  protected readonly hourHeight = HOUR_HEIGHT;
  protected readonly clockWidth = CLOCK_WIDTH;

  private readonly rem = parseFloat(getComputedStyle(document.documentElement).fontSize);
  private readonly now = minutes();
  /** That all days share, without the hours beside them. */
  private readonly width = signal(0);

  private readonly dates = computed(() => {
    const { start, end } = periods[this.period()];
    const first = start(this.date());
    return Array.from({ length: differenceInCalendarDays(end(first), first) + 1 }, (_, day) =>
      addDays(first, day),
    );
  });

  /** Nobody has to look for a single day that is left out. */
  protected readonly daysInSight = computed(() => {
    const all = this.dates().length;
    const fit = Math.max(1, Math.floor(this.width() / DAY_WIDTH));
    return fit < all - 1 ? fit : all;
  });

  protected readonly days = computed(() => {
    const most = Math.max(1, Math.floor(this.width() / this.daysInSight() / READABLE));
    return this.dates().map((date) => ({
      date,
      // The one that is left out as the clocks go forward keeps its place, so that all others stand at theirs.
      hours: Array.from({ length: 24 }, (_, hour) => atMinutes(date, 60 * hour)),
      places: placesOf(timedOn(date, this.entries()), most).map((place) => ({
        ...place,
        lines: Math.floor((((place.free - place.from) / 60) * HOUR_HEIGHT - PADDING) / LINE_HEIGHT),
      })),
    }));
  });

  /** What takes a whole day and more, in as many rows as it needs. */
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
    // Where only some days are in sight, each of them says what it is.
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

  /** Where the present time is among the hours. */
  protected readonly nowTop = computed(
    () => (this.now().getHours() + this.now().getMinutes() / 60) * HOUR_HEIGHT,
  );

  constructor() {
    const sizes = new ResizeObserver(() => this.measure());
    inject(DestroyRef).onDestroy(() => sizes.disconnect());
    afterNextRender(() => {
      sizes.observe(this.host);
      this.host.scrollTop = MORNING * HOUR_HEIGHT * this.rem;
    });

    let shown: PeriodName;
    afterRenderEffect(() => {
      const date = this.date();
      const period = this.period();
      // Whoever turns to another week goes on with the same days of it.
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

  /** Nothing can be planned for a day that is over. */
  protected isOver(hour: Date): boolean {
    return hour.getTime() < startOfDay(this.now());
  }

  /** "16:00", "4 PM": beside the hours there is room for no more. */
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

  /** Where there is no room for the name of the month. */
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
