import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  afterNextRender,
  computed,
  inject,
  input,
  output,
} from '@angular/core';
import { CalendarUtils } from 'angular-calendar';
import { isSameDay } from 'date-fns';

import {
  atMinutes,
  formatClock,
  formatColumnDay,
  formatDay,
  formatWeekday,
  startOfDay,
} from '../../core/dates';
import { minutes } from '../../core/minutes';
import { Translations } from '../../startup/translations';
import { Entry, timesOf } from './entries';
import { PeriodName, periods } from './period';

const HOUR_HEIGHT = 48;
/** The night lies above. */
const FIRST_HOUR = 7;

/** A week or a day, hour by hour. The hours scroll below the names of the days. */
@Component({
  selector: 'vn-hours',
  templateUrl: './vn-hours.html',
  styleUrls: ['./entry.scss', './vn-hours.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { style: `--hour: ${HOUR_HEIGHT}px` },
})
export class VnHours {
  private readonly calendarUtils = inject(CalendarUtils);
  private readonly lang = inject(Translations).lang;

  readonly entries = input.required<Entry[]>();
  readonly date = input.required<Date>();
  readonly period = input.required<Exclude<PeriodName, 'month'>>();
  /** A message with an event at that time is wanted. */
  readonly created = output<Date>();
  readonly opened = output<Entry>();

  protected readonly isSameDay = isSameDay;
  protected readonly clock = formatClock;

  private readonly now = minutes();

  private readonly view = computed(() => {
    const { start, end } = periods[this.period()];
    return this.calendarUtils.getWeekView({
      events: this.entries(),
      viewDate: start(this.date()),
      viewStart: start(this.date()),
      viewEnd: end(this.date()),
      weekStartsOn: 1,
      absolutePositionedEvents: true,
      dayStart: { hour: 0, minute: 0 },
      dayEnd: { hour: 23, minute: 59 },
      hourSegments: 1,
      segmentHeight: HOUR_HEIGHT,
      minimumEventHeight: HOUR_HEIGHT / 2,
    });
  });

  protected readonly days = computed(() =>
    this.view().hourColumns.map(({ date, events }) => ({
      date,
      // The one that is left out as the clocks go forward keeps its place, so that all others stand at theirs.
      hours: Array.from({ length: 24 }, (_, hour) => atMinutes(date, 60 * hour)),
      drawn: events.map(({ event, ...place }) => ({ ...place, entry: event as Entry })),
    })),
  );

  /** What takes a whole day and more, in as many rows as it needs. */
  protected readonly longRows = computed(() =>
    this.view().allDayEventRows.map(({ row }) =>
      row.map(({ event, offset, span }) => ({ entry: event as Entry, offset, span })),
    ),
  );

  /** Where the present time is among the hours. */
  protected readonly nowTop = computed(
    () => (this.now().getHours() + this.now().getMinutes() / 60) * HOUR_HEIGHT,
  );

  constructor() {
    const host: HTMLElement = inject(ElementRef).nativeElement;
    afterNextRender(() => (host.scrollTop = FIRST_HOUR * HOUR_HEIGHT));
  }

  protected isToday(date: Date): boolean {
    return isSameDay(date, this.now());
  }

  /** Nothing can be planned for a day that is over. */
  protected isOver(hour: Date): boolean {
    return hour.getTime() < startOfDay(this.now());
  }

  protected weekday(date: Date, length: 'short' | 'long'): string {
    return formatWeekday(date, this.lang(), length);
  }

  protected monthDay(date: Date): string {
    return formatColumnDay(date, this.lang());
  }

  /** Where there is no room for the name of the month. */
  protected numbers(date: Date): string {
    return `${date.getMonth() + 1} /${String(date.getDate()).padStart(2, '0')}`;
  }

  protected label(entry: Entry): string {
    return `${formatDay(entry.start, this.lang())}, ${timesOf(entry, this.lang())}, ${entry.title}`;
  }
}
