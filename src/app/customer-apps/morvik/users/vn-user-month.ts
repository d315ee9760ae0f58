/*
 * Shows the days of one operator's month and sends the required hours that the user confirms for a
 * day. The answer in `month` feeds `days`, in which `confirm` then replaces single days; a new
 * answer overwrites these local replacements. Times that were typed stay in `typed` until their
 * confirmation settles them, while `confirming` holds the days whose request is still running.
 * `unsaved` is built on both, so their updates must stay in step. `opened` decides whether a
 * dismissal closes the drawer or the dialog.
 */
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  OnInit,
  computed,
  inject,
  input,
  linkedSignal,
  output,
  signal,
} from '@angular/core';
import { mdiChevronRight, mdiClockOutline } from '@mdi/js';

import type { MorvikUserDay, MorvikUserHours, MorvikUserMonth } from '../../../../contract/morvik';
import { BoxSyncService } from '../../../core/box-sync-service';
import { formatDay, formatMonth, formatShortDay, formatWeekday, readTime } from '../../../core/dates';
import { Loading } from '../../../core/loading';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { Translations } from '../../../startup/translations';
import { ProtectedInput } from '../../../ui/dialogs/protected-input';
import { MayDismiss, VnDialog } from '../../../ui/dialogs/vn-dialog';
import { VnUnsaved } from '../../../ui/dialogs/vn-unsaved';
import { VnEmpty } from '../../../ui/lists/vn-empty';
import { AboutPipe } from '../../../ui/text/about-pipe';
import { ToasterService } from '../../../ui/toaster-service';
import { VnIcon } from '../../../ui/vn-icon';
import { VnLoading } from '../../../ui/vn-loading';
import { hoursHeading } from '../hours-heading';
import { MorvikEvents } from '../morvik-events';
import type { MorvikSrv } from '../morvik-srv';
import { VnMorvikDuration } from '../vn-morvik-duration';
import { VnMorvikState } from '../vn-morvik-state';
import { Confirmed, confirmHours } from './hours-confirmation';
import { TypedTime, remainingText } from './required-hours';
import { VnRequiredHours } from './vn-required-hours';
import { VnDrawer } from '../../../ui/dialogs/vn-drawer';
import { VnUserJobs } from './vn-user-jobs';

/**
 * Dialog with the working hours of an operator on each day of a month. The user can confirm the required hours of each
 * day here.
 */
@Component({
  selector: 'vn-user-month',
  imports: [
    AboutPipe,
    TranslatePipe,
    VnDialog,
    VnDrawer,
    VnEmpty,
    VnIcon,
    VnLoading,
    VnMorvikDuration,
    VnMorvikState,
    VnRequiredHours,
    VnUnsaved,
    VnUserJobs,
  ],
  templateUrl: './vn-user-month.html',
  styleUrl: './vn-user-month.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnUserMonth implements OnInit {
  /**
   * Read once, when the dialog is created, so a box must be open by then. The key of `unsaved`
   * keeps naming this box even if another one is opened later.
   */
  private readonly box = inject(BoxSyncService).value()!.objid;
  private readonly destroyRef = inject(DestroyRef);
  private readonly morvikEvents = inject(MorvikEvents);
  private readonly toasterService = inject(ToasterService);
  private readonly translations = inject(Translations);

  readonly user = input.required<MorvikUserHours>();
  readonly day = input.required<string>();
  readonly morvik = input.required<MorvikSrv>();
  readonly closed = output<unknown>();

  protected readonly heading = hoursHeading(this.user);
  protected readonly about = computed(() => formatMonth(readTime(this.day()), this.translations.lang()));
  protected readonly month = new Loading<MorvikUserMonth>().reloadAfterFailedChange();
  /** The latest state of each day. Confirming a day changes it. */
  protected readonly days = linkedSignal(() => this.month.answer()?.data ?? []);
  /** Hours that were typed but not confirmed yet, by day. */
  protected readonly typed = signal<Readonly<Record<string, TypedTime | undefined>>>({});
  /**
   * A plain set, not a signal: adding or removing a day does not trigger rendering. It is only
   * looked up at the moment when `isSent` is called.
   */
  private readonly confirming = new Set<string>();
  /** The day whose jobs are shown in a drawer that covers most of the month. */
  protected readonly opened = signal<string | undefined>(undefined);
  protected readonly icons = { detail: mdiChevronRight, empty: mdiClockOutline };

  /**
   * The first function names the input by operator, month and box. For the day `2024-03-15`,
   * `slice(0, 7)` gives `2024-03`, so each day of that month leads to the same name. The second
   * one returns `undefined` if no day has a typed time, even if keys of settled days are left.
   */
  protected readonly unsaved = new ProtectedInput(
    () => `hours of ${this.user().uId} in ${this.day().slice(0, 7)}, ${this.box}`,
    () => (Object.values(this.typed()).some(Boolean) ? this.typed() : undefined),
    {
      // True only if each typed time belongs to a running confirmation. With times typed for two
      // days and only one of them being confirmed, the result is false.
      isSent: () => Object.keys(this.typed()).every((day) => !this.typed()[day] || this.confirming.has(day)),
    },
  );

  ngOnInit(): void {
    // Must wait for initialisation, because the name of the input is built from `user` and `day`,
    // which have no value while the fields are created.
    this.typed.set(this.unsaved.giveBack() ?? {});
    void this.month.ask(() => this.morvik().getExtraUserHoursInfo(this.user().uId, this.day(), 'monthly'));
  }

  /**
   * Escape, the Back button of a phone and a click beside the dialog arrive here as `slip`. If the jobs of a day are
   * open, they close only these, not the whole dialog.
   */
  protected readonly mayDismiss: MayDismiss = (by) => {
    // With a drawer open, the first slip clears `opened` and returns false; a second one finds
    // nothing open and returns true. Other ways of closing return true even while a drawer is
    // open.
    const isDay = by === 'slip' && !!this.opened();
    if (isDay) {
      this.opened.set(undefined);
    }
    return !isDay;
  };

  protected readonly shortDay = (day: string): string => {
    const [date, lang] = [readTime(day), this.translations.lang()];
    return `${formatWeekday(date, lang)} ${formatShortDay(date, lang)}`;
  };
  protected readonly longDay = (day: string): string => formatDay(readTime(day), this.translations.lang());

  protected type(day: string, time?: TypedTime): void {
    // Builds a new object, since a signal ignores an update that returns the same reference.
    // Without `time`, the key stays with the value `undefined`, which is why readers of `typed`
    // test the values and not the keys.
    this.typed.update((typed) => ({ ...typed, [day]: time }));
  }

  protected readonly confirm = async (shown: MorvikUserDay, confirmed: Confirmed): Promise<void> => {
    const { day } = shown;
    const remaining = remainingText(confirmed.remaining);
    this.toasterService.success(`${this.translations.get('MORVIK.CONFIRMING')} ${remaining}`);
    // Has to happen before the first `await`, so that `isSent` already counts this day while the
    // request is running.
    this.confirming.add(day);
    try {
      const { day: now, isDone } = await confirmHours(this.morvik(), this.user().uId, shown, confirmed);
      // Replaces the confirmed day in its place, or drops it if the result contains no day. For
      // days 4, 5 and 6, confirming 5 without a returned day leaves 4 and 6, because `flatMap`
      // flattens the empty array away.
      this.days.update((days) => days.flatMap((other) => (other.day !== day ? other : (now ?? []))));
      // The typed time is kept in one case only: the confirmation was not done, and the returned
      // day has no remaining duration.
      if (isDone || !now || now.remaining_duration) {
        this.type(day);
      }
      if (!isDone) {
        this.toasterService.failed(this.longDay(day), this.translations.get('MORVIK.HOURS_CHANGED'));
      }
      this.morvikEvents.broadcast('morvikMachineInfoChangedNeedReload');
    } catch (failure) {
      // If the dialog was closed during the request, its fields are gone. The failed request has
      // not cleared the typed time, so it is still there to be kept.
      if (this.destroyRef.destroyed) {
        this.unsaved.keep();
      }
      throw failure;
    } finally {
      // Runs after success and failure alike. A day left in the set would make `isSent` treat
      // times typed for it later as sent.
      this.confirming.delete(day);
    }
  };
}
