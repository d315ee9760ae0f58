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
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { close } from '../icons';
import { LazyCode } from '../lazy-code';
import { AboutPipe } from '../text/about-pipe';
import { VnIcon } from '../vn-icon';
import { VnLoading } from '../vn-loading';
import { VnControl } from './vn-control';
import { VnField } from './vn-field';

const below: ConnectedPosition = { originX: 'start', originY: 'bottom', overlayX: 'start', overlayY: 'top' };
const above: ConnectedPosition = { originX: 'start', originY: 'top', overlayX: 'start', overlayY: 'bottom' };

/** Text in the two controls, as typed. */
type Texts = Record<'day' | 'time', string>;

let fields = 0;

/**
 * Returns the earliest day that a date without a year can mean in a field for past dates. It is tomorrow's date in the
 * previous year, so that today's date means today and not a year ago.
 */
function yearAgo(): Date {
  const now = new Date();
  return new Date(now.getFullYear() - 1, now.getMonth(), now.getDate() + 1);
}

/**
 * Field for a date with its time, which can be typed freely or chosen. `value` is `undefined` until both are complete.
 */
@Component({
  selector: 'vn-date-time',
  imports: [
    AboutPipe,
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
  private readonly lazyCode = inject(LazyCode);
  private readonly translations = inject(Translations);
  private readonly lang = this.translations.lang;

  readonly label = input.required<string>();
  /** Hides the field for the time. */
  readonly dayOnly = input(false, { transform: booleanAttribute });
  readonly required = input(false, { transform: booleanAttribute });
  /** Focuses the field when its dialog opens. */
  readonly autofocus = input(false, { transform: booleanAttribute });
  /** Shows a button that clears the date. */
  readonly clearable = input(false, { transform: booleanAttribute });
  /** Earliest allowed date and time. */
  readonly min = input<Date>();
  /** Last allowed day. */
  readonly max = input<Date>();
  /** For dates in the past: a day typed without a year means its last occurrence, not the next one. */
  readonly past = input(false, { transform: booleanAttribute });
  /** For a date of birth: the year must be typed, and the calendar asks for it first. */
  readonly birthday = input(false, { transform: booleanAttribute });
  /** The stored value. Allowed even if it is before `min`. */
  readonly kept = input<Date>();
  /** Error for a value before `min`. By default it names the first allowed day. */
  readonly tooEarly = input('');
  readonly value = model<Date>();
  /** Emits once the user has finished typing, or has picked or cleared a day. `value` changes with every letter. */
  readonly dayChosen = output<Date | undefined>();

  private readonly opener = viewChild.required<ElementRef<HTMLElement>>('opener');
  private readonly sheet = viewChild<ElementRef<HTMLElement>>('sheet');
  private readonly isTyping = signal(false);

  /**
   * Text of the controls. It stays as typed while it still means `value`, and is rewritten when `value` is set to
   * another date.
   */
  protected readonly texts = linkedSignal<Date | undefined, Texts>({
    source: this.value,
    computation: (value, before) =>
      before && this.read(before.value)?.getTime() === value?.getTime() ? before.value : this.textsOf(value),
  });
  protected readonly isOpen = signal(false);
  protected readonly calendar = new Loading<Type<unknown>>();
  /** Positions of the calendar, the preferred one first. */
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
  /** Whether to show the error for a value before `min`. It appears when the user has finished typing. */
  protected readonly tellsEarly = computed(() => this.isEarly() && !this.isTyping());
  protected readonly minDay = computed(() => formatFieldDate(this.min() ?? new Date(), this.lang()));
  protected readonly maxDay = computed(() => formatFieldDate(this.max() ?? new Date(), this.lang()));
  /** Times in the list: every half hour, and the typed time. */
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

  /** Writes the date in the usual format when the user leaves the field. */
  protected settle(): void {
    this.isTyping.set(false);
    if (this.value()) {
      this.texts.set(this.textsOf(this.value()));
    }
  }

  /**
   * Shows an error when the user leaves the field with an incomplete date. Otherwise nobody would notice that `value`
   * is still `undefined`.
   */
  protected leave({ relatedTarget }: FocusEvent): void {
    if (!this.host.contains(relatedTarget as Node | null)) {
      this.tellProblem();
    }
  }

  /** Shows the error for an impossible date when the user presses Enter, even where Enter submits no form. */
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
      // Render what was typed first. If the page restores the former day, the field wouldn't change otherwise.
      this.changes.detectChanges();
      this.dayChosen.emit(this.value());
    }
  }

  /** Clears the time if the user has cleared the day. */
  protected dropTime(day: HTMLInputElement): void {
    if (!this.required() && !day.value) {
      this.change({ time: '' });
      // The day was only required because there was a time. Update the element immediately, since Enter submits the
      // form before the next render.
      day.required = false;
    }
  }

  protected clear(day: HTMLInputElement): void {
    this.change({ day: '' });
    this.tellDay();
    // Empty the control immediately: the user may type the next date before the next render.
    day.value = '';
    day.focus();
  }

  protected change(change: Partial<Texts>): void {
    const texts = { ...this.texts(), ...change };
    this.texts.set(texts);
    this.value.set(this.read(texts));
  }

  /** Opens the calendar above or below the field, wherever the surrounding dialog has more room. */
  protected open(): void {
    const { top, bottom } = this.opener().nativeElement.getBoundingClientRect();
    const around = (this.host.closest('dialog') ?? document.body).getBoundingClientRect();
    this.places.set(top - around.top > around.bottom - bottom ? [above, below] : [below, above]);
    this.isOpen.set(true);
    if (!this.calendar.answer()) {
      void this.calendar.ask(() => this.load());
    }
    // Focus the sheet around the calendar for now. Once the calendar has loaded, it focuses a day.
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
    // Remove the calendar immediately. If it is reopened at once, a new one has to show the chosen day, not the month
    // last visited.
    this.changes.detectChanges();
  }

  /** Closes the calendar when the user tabs out of it. */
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
    return this.lazyCode.load(import('./vn-day-calendar').then((m) => m.VnDayCalendar));
  }
}
