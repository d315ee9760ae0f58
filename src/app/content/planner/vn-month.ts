import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  Injector,
  afterNextRender,
  computed,
  inject,
  input,
  model,
  output,
} from '@angular/core';
import { CalendarMonthViewDay, CalendarUtils } from 'angular-calendar';
import { addDays, endOfDay, isSameDay } from 'date-fns';

import { formatDay, formatWeekday, startOfDay } from '../../core/dates';
import { minutes } from '../../core/minutes';
import { Translations } from '../../startup/translations';
import { Entry, entriesWithin, labelOn } from './entries';
import { VnDayEntries } from './vn-day-entries';

interface Day extends CalendarMonthViewDay {
  events: Entry[];
}

/** Number of days by which each arrow key moves the focus. */
const steps: Partial<Record<string, number>> = { ArrowLeft: -1, ArrowRight: 1, ArrowUp: -7, ArrowDown: 7 };

/** A month in weeks. The events of an open day are listed below its week. */
@Component({
  selector: 'vn-month',
  imports: [VnDayEntries],
  templateUrl: './vn-month.html',
  styleUrls: ['./entry.scss', './vn-month.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMonth {
  private readonly calendarUtils = inject(CalendarUtils);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly translations = inject(Translations);

  readonly entries = input.required<Entry[]>();
  /** Whether the events are loaded. Before that, a day without events isn't known to be free. */
  readonly hasCome = input.required<boolean>();
  readonly date = model.required<Date>();
  readonly isDayOpen = model.required<boolean>();
  /** Emits the day on which the user wants to create an event. */
  readonly created = output<Date>();
  readonly opened = output<Entry>();

  protected readonly labelOn = labelOn;
  protected readonly lang = this.translations.lang;

  private readonly now = minutes();
  private readonly today = computed(() => startOfDay(this.now()));

  protected readonly weeks = computed(() => {
    // Read the signal to compute the weeks again at midnight. The library reads the current date by itself.
    this.today();
    const { days, rowOffsets } = this.calendarUtils.getMonthView({ viewDate: this.date(), weekStartsOn: 1 });
    // Find the events of each day here, since the library would take much longer.
    const full = days.map((day) => ({
      ...day,
      events: entriesWithin(this.entries(), day.date, endOfDay(day.date)),
    }));
    return rowOffsets.map((first) => full.slice(first, first + 7));
  });

  protected isChosen({ date }: Day): boolean {
    return isSameDay(date, this.date());
  }

  protected isOpen(day: Day): boolean {
    return this.isDayOpen() && this.isChosen(day) && day.events.length > 0;
  }

  protected choose(day: Day): void {
    const isFree = this.hasCome() && day.events.length === 0;
    const isToOpen = !isFree && !this.isOpen(day);
    this.date.set(day.date);
    this.isDayOpen.set(isToOpen);
    if (isFree && !day.isPast) {
      this.created.emit(day.date);
    }
  }

  /**
   * Arrow keys move the focus from day to day. Only the chosen day is reached by Tab, so that the list of its events is
   * just one Tab away.
   */
  protected walk(event: KeyboardEvent): void {
    const days = steps[event.key];
    // With Alt or Meta, arrow keys are the browser's shortcuts for Back and Forward.
    if (days && !event.altKey && !event.metaKey) {
      event.preventDefault();
      this.isDayOpen.set(false);
      this.date.update((date) => addDays(date, days));
      this.focusDay();
    }
  }

  protected close(): void {
    this.isDayOpen.set(false);
    this.focusDay();
  }

  protected weekday({ date }: Day, length: 'short' | 'long'): string {
    return formatWeekday(date, this.lang(), length);
  }

  protected label(day: Day): string {
    const date = formatDay(day.date, this.lang());
    if (day.events.length > 0) {
      return `${date}, ${this.translations.get('INSIDE_PAGE.SUMMARY_PLACE.LIST_HEADER_EVENTS')}: ${day.events.length}`;
    }
    return this.hasCome() && !day.isPast ? `${date}, ${this.translations.get('PHRASE.LABEL_368')}` : date;
  }

  private focusDay(): void {
    const focus = () => this.host.querySelector<HTMLElement>('.day[tabindex="0"]')?.focus();
    afterNextRender(focus, { injector: this.injector });
  }
}
