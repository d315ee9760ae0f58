import { CdkConnectedOverlay, CdkOverlayOrigin, ConnectedPosition } from '@angular/cdk/overlay';
import { NgComponentOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  ChangeDetectorRef,
  Component,
  ElementRef,
  Injector,
  Type,
  afterNextRender,
  booleanAttribute,
  computed,
  inject,
  input,
  linkedSignal,
  model,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { mdiCalendarMonthOutline, mdiClockOutline } from '@mdi/js';

import {
  atMinutes,
  formatFieldDate,
  formatTime,
  hasDateExceeded,
  readBirthday,
  readClock,
  readDay,
} from '../../core/dates';
import { Loading } from '../../core/loading';
import { loaded } from '../../session/loaded';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { close } from '../icons';
import { VnIcon } from '../vn-icon';
import { VnLoading } from '../vn-loading';
import { VnControl } from './vn-control';
import { VnField } from './vn-field';

const below: ConnectedPosition = { originX: 'start', originY: 'bottom', overlayX: 'start', overlayY: 'top' };
const above: ConnectedPosition = { originX: 'start', originY: 'top', overlayX: 'start', overlayY: 'bottom' };

/** What stands in the two controls, as it was typed. */
type Texts = Record<'day' | 'time', string>;

let fields = 0;

/** The day after, from which on each day has been once. */
function yearAgo(): Date {
  const now = new Date();
  return new Date(now.getFullYear() - 1, now.getMonth(), now.getDate() + 1);
}

/** A day and its time, each typed freely or chosen. There is no value until both are complete. */
@Component({
  selector: 'vn-date-time',
  imports: [
    CdkConnectedOverlay,
    CdkOverlayOrigin,
    NgComponentOutlet,
    TranslatePipe,
    VnControl,
    VnField,
    VnIcon,
    VnLoading,
  ],
  templateUrl: './vn-date-time.html',
  styleUrl: './vn-date-time.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    role: 'group',
    '[attr.aria-label]': 'label()',
    '[attr.aria-describedby]': 'tellsEarly() ? id : null',
    '(focusout)': 'leave($event)',
  },
})
export class VnDateTime {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly changes = inject(ChangeDetectorRef);
  private readonly translations = inject(Translations);
  private readonly lang = this.translations.lang;

  readonly label = input.required<string>();
  /** Without a time. */
  readonly dayOnly = input(false, { transform: booleanAttribute });
  readonly required = input(false, { transform: booleanAttribute });
  /** A dialog begins with it. */
  readonly autofocus = input(false, { transform: booleanAttribute });
  /** Has a cross that takes the day away again. */
  readonly clearable = input(false, { transform: booleanAttribute });
  /** Nothing before it fits. */
  readonly min = input<Date>();
  /** No later day fits. */
  readonly max = input<Date>();
  /** What has been: a day without a year is the last such one, not the next. */
  readonly past = input(false, { transform: booleanAttribute });
  /** Of a person: the year has to be told, and is the first thing that the calendar asks for. */
  readonly birthday = input(false, { transform: booleanAttribute });
  /** What was there before fits all the same. */
  readonly kept = input<Date>();
  /** What is said of a value before `min`, if that is not a matter of days. */
  readonly tooEarly = input('');
  readonly value = model<Date>();
  /** The day is typed to its end, chosen or taken away. Until then `value` changes with every letter. */
  readonly dayChosen = output<Date | undefined>();

  private readonly opener = viewChild.required<ElementRef<HTMLElement>>('opener');
  private readonly sheet = viewChild<ElementRef<HTMLElement>>('sheet');
  private readonly isTyping = signal(false);

  /** What is typed stays as it is while it means the value. */
  protected readonly texts = linkedSignal<Date | undefined, Texts>({
    source: this.value,
    computation: (value, before) =>
      before && this.read(before.value)?.getTime() === value?.getTime() ? before.value : this.textsOf(value),
  });
  protected readonly isOpen = signal(false);
  protected readonly calendar = new Loading<Type<unknown>>();
  /** Of the calendar, the better one first. */
  protected readonly places = signal([below, above]);
  protected readonly isEarly = computed(() => {
    const value = this.value();
    const min = this.min();
    const isKept = value?.getTime() === this.kept()?.getTime();
    return value !== undefined && min !== undefined && value < min && !isKept;
  });
  protected readonly isLate = computed(() => {
    const value = this.value();
    const max = this.max();
    return value !== undefined && max !== undefined && hasDateExceeded(max, value);
  });
  /** Not before somebody has typed to the end. */
  protected readonly tellsEarly = computed(() => this.isEarly() && !this.isTyping());
  protected readonly minDay = computed(() => formatFieldDate(this.min() ?? new Date(), this.lang()));
  protected readonly maxDay = computed(() => formatFieldDate(this.max() ?? new Date(), this.lang()));
  /** Every half an hour, and the present one among them. */
  protected readonly times = computed(() => {
    const halfHours = Array.from({ length: 48 }, (_, index) => 30 * index);
    const minutes = new Set([...halfHours, readClock(this.texts().time) ?? 0]);
    return [...minutes].sort((one, other) => one - other).map((each) => this.timeText(each));
  });
  protected readonly id = `vn-date-time-${++fields}`;
  protected readonly icons = { calendar: mdiCalendarMonthOutline, clear: close, clock: mdiClockOutline };

  protected readonly isDay = (text: string) =>
    !text || (this.readDay(text) !== undefined && !this.isEarly() && !this.isLate());
  protected readonly isTime = (text: string) => !text || readClock(text) !== undefined;

  protected type(change: Partial<Texts>): void {
    this.isTyping.set(true);
    this.change(change);
  }

  /** Now it may be written as every date is. */
  protected settle(): void {
    this.isTyping.set(false);
    if (this.value()) {
      this.texts.set(this.textsOf(this.value()));
    }
  }

  /** Half of it is no value yet. Whoever goes on would wonder why nothing has changed. */
  protected leave({ relatedTarget }: FocusEvent): void {
    if (!this.host.contains(relatedTarget as Node | null)) {
      this.tellProblem();
    }
  }

  /** Enter ends what is typed of a date: an impossible day is told at once, also where Enter sends no form. */
  protected enter(): void {
    this.isTyping.set(false);
    this.tellProblem();
  }

  private tellProblem(): void {
    const { day, time } = this.texts();
    if (day || time) {
      this.host.querySelector<HTMLInputElement>('input:invalid')?.checkValidity();
    }
  }

  protected tellDay(): void {
    if (this.isDay(this.texts().day)) {
      this.dayChosen.emit(this.value());
    }
  }

  /** It goes with the day that somebody has taken away. */
  protected dropTime(day: HTMLInputElement): void {
    if (!this.required() && !day.value) {
      this.change({ time: '' });
      // At once: the Enter key sends the form before anything is drawn.
      day.required = false;
    }
  }

  protected clear(day: HTMLInputElement): void {
    this.change({ day: '' });
    this.tellDay();
    // At once: whoever goes on writes the next one there.
    day.value = '';
    day.focus();
  }

  protected change(change: Partial<Texts>): void {
    const texts = { ...this.texts(), ...change };
    this.texts.set(texts);
    this.value.set(this.read(texts));
  }

  /** Where the dialog around it has more room. */
  protected open(): void {
    const { top, bottom } = this.opener().nativeElement.getBoundingClientRect();
    const around = (this.host.closest('dialog') ?? document.body).getBoundingClientRect();
    this.places.set(top - around.top > around.bottom - bottom ? [above, below] : [below, above]);
    this.isOpen.set(true);
    if (!this.calendar.answer()) {
      void this.calendar.ask(() => this.load());
    }
    // Until a day can have the focus.
    afterNextRender(() => this.sheet()?.nativeElement.focus({ preventScroll: true }), {
      injector: this.injector,
    });
  }

  protected readonly pick = (day: Date): void => {
    this.change({ day: formatFieldDate(day, this.lang()) });
    this.tellDay();
    this.close();
  };

  protected close(): void {
    this.isOpen.set(false);
    this.opener().nativeElement.focus();
    // At once: whoever opens it again without a pause begins with the chosen day, not where they had gone.
    this.changes.detectChanges();
  }

  /** For the keyboard, which goes on behind it. */
  protected leaveCalendar({ currentTarget, relatedTarget }: FocusEvent): void {
    if (relatedTarget instanceof Node && !(currentTarget as Node).contains(relatedTarget)) {
      this.isOpen.set(false);
    }
  }

  private read({ day, time }: Texts): Date | undefined {
    const date = this.readDay(day);
    const minutes = this.dayOnly() ? 0 : readClock(time);
    return date && minutes !== undefined ? atMinutes(date, minutes) : undefined;
  }

  private readDay(text: string): Date | undefined {
    return this.birthday()
      ? readBirthday(text)
      : readDay(text, this.min() ?? (this.past() ? yearAgo() : undefined));
  }

  private textsOf(value: Date | undefined): Texts {
    return value
      ? { day: formatFieldDate(value, this.lang()), time: formatTime(value, this.lang()) }
      : { day: '', time: '' };
  }

  private timeText(minutes: number): string {
    return formatTime(atMinutes(new Date(2021, 0, 1), minutes), this.lang());
  }

  private load(): Promise<Type<unknown>> {
    const calendar = import('./vn-day-calendar').then((m) => m.VnDayCalendar);
    return loaded(calendar, this.translations.get('NOTIFICATIONS.ON_ERROR'));
  }
}
