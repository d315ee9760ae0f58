import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  Injector,
  afterNextRender,
  computed,
  inject,
  input,
  linkedSignal,
  output,
} from '@angular/core';
import { mdiChevronLeft, mdiChevronRight } from '@mdi/js';

import { formatDay, formatMonth, formatWeekday, startOfDay } from '../../core/dates';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { VnIcon } from '../vn-icon';

/** What each key adds to the day that has the focus. */
const steps: Record<string, (date: Date) => Date> = {
  ArrowLeft: (date) => inDays(date, -1),
  ArrowRight: (date) => inDays(date, 1),
  ArrowUp: (date) => inDays(date, -7),
  ArrowDown: (date) => inDays(date, 7),
  Home: (date) => inDays(date, -weekdayOf(date)),
  End: (date) => inDays(date, 6 - weekdayOf(date)),
  PageUp: (date) => inMonths(date, -1),
  PageDown: (date) => inMonths(date, 1),
};

/** A month to choose a day from. It begins with the focus on the chosen one. */
@Component({
  selector: 'vn-calendar',
  imports: [TranslatePipe, VnIcon],
  templateUrl: './vn-calendar.html',
  styleUrl: './vn-calendar.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  // Takes the focus of a click between its days, which would go to something behind it.
  host: { tabindex: '-1' },
})
export class VnCalendar {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly today = startOfDay(new Date());

  readonly day = input<Date>();
  /** The first day that can be chosen. */
  readonly min = input<Date>();
  readonly picked = output<Date>();

  private readonly first = computed(() => startOfDay(this.min() ?? new Date(0)));
  /** The day that the keyboard is at. */
  protected readonly current = linkedSignal(() => this.allowed(this.day() ?? new Date()));
  protected readonly lang = inject(Translations).lang;
  protected readonly month = computed(() => formatMonth(this.current(), this.lang()));
  protected readonly isFirstMonth = computed(() => inMonths(this.current(), 0, 1).getTime() <= this.first());
  /** Always six, so that nothing moves from one month to the next. */
  protected readonly weeks = computed(() => {
    const start = inMonths(this.current(), 0, 1);
    const monday = inDays(start, -weekdayOf(start));
    return [0, 1, 2, 3, 4, 5].map((week) =>
      [0, 1, 2, 3, 4, 5, 6].map((day) => this.cell(inDays(monday, 7 * week + day))),
    );
  });
  protected readonly weekdays = computed(() =>
    this.weeks()[0].map(({ date }) => formatWeekday(date, this.lang())),
  );
  protected readonly icons = { previous: mdiChevronLeft, next: mdiChevronRight };

  constructor() {
    this.focusDay();
  }

  protected turn(months: number): void {
    this.current.update((date) => this.allowed(inMonths(date, months)));
  }

  protected move(event: KeyboardEvent): void {
    const step = steps[event.key];
    if (step) {
      event.preventDefault();
      this.current.update((date) => this.allowed(step(date)));
      this.focusDay();
    } else if (event.key === 'Enter' || event.key === ' ') {
      // Keys may be quicker than the focus, which follows when the next day is drawn.
      event.preventDefault();
      this.picked.emit(this.current());
    }
  }

  private cell(date: Date) {
    const time = date.getTime();
    return {
      date,
      name: formatDay(date, this.lang()),
      isInMonth: date.getMonth() === this.current().getMonth(),
      isCurrent: time === this.current().getTime(),
      isChosen: time === startOfDay(this.day() ?? new Date(0)),
      isToday: time === this.today,
      isAllowed: time >= this.first(),
    };
  }

  private allowed(date: Date): Date {
    return new Date(Math.max(startOfDay(date), this.first()));
  }

  private focusDay(): void {
    afterNextRender(
      () => this.host.querySelector<HTMLElement>('td [tabindex="0"]')?.focus({ preventScroll: true }),
      { injector: this.injector },
    );
  }
}

/** From Monday on. */
const weekdayOf = (date: Date): number => (date.getDay() + 6) % 7;

const inDays = (date: Date, days: number): Date =>
  new Date(date.getFullYear(), date.getMonth(), date.getDate() + days);

/** The same day, or the last one of a shorter month. */
function inMonths(date: Date, months: number, day = date.getDate()): Date {
  const last = new Date(date.getFullYear(), date.getMonth() + months + 1, 0);
  return new Date(last.getFullYear(), last.getMonth(), Math.min(day, last.getDate()));
}
