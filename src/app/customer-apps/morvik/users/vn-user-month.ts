import {
  ChangeDetectionStrategy,
  Component,
  OnInit,
  computed,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import { mdiChevronRight, mdiClockOutline } from '@mdi/js';

import type {
  MorvikConfirmedHours,
  MorvikUserDay,
  MorvikUserHours,
  MorvikUserMonth,
} from '../../../../contract/morvik';
import { formatDay, formatMonth, formatShortDay, formatWeekday, readTime } from '../../../core/dates';
import { Loading } from '../../../core/loading';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { Translations } from '../../../startup/translations';
import { UnsavedWords } from '../../../ui/dialogs/unsaved-words';
import { MayDismiss, VnDialog } from '../../../ui/dialogs/vn-dialog';
import { VnEmpty } from '../../../ui/lists/vn-empty';
import { ToasterService } from '../../../ui/toaster-service';
import { VnIcon } from '../../../ui/vn-icon';
import { VnLoading } from '../../../ui/vn-loading';
import { MorvikEvents } from '../morvik-events';
import type { MorvikSrv } from '../morvik-srv';
import { VnMorvikDuration } from '../vn-morvik-duration';
import { VnMorvikState } from '../vn-morvik-state';
import { hoursHeading } from '../hours-heading';
import { remainingText } from './required-hours';
import { Confirmed, VnRequiredHours } from './vn-required-hours';
import { VnUserDayPanel } from './vn-user-day-panel';

/** The month of an operator, day by day, and which hours were required. */
@Component({
  selector: 'vn-user-month',
  imports: [
    TranslatePipe,
    VnDialog,
    VnEmpty,
    VnIcon,
    VnLoading,
    VnMorvikDuration,
    VnMorvikState,
    VnRequiredHours,
    VnUserDayPanel,
  ],
  templateUrl: './vn-user-month.html',
  styleUrl: './vn-user-month.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnUserMonth implements OnInit {
  private readonly morvikEvents = inject(MorvikEvents);
  private readonly toasterService = inject(ToasterService);
  private readonly translations = inject(Translations);

  readonly user = input.required<MorvikUserHours>();
  readonly day = input.required<string>();
  readonly morvik = input.required<MorvikSrv>();
  readonly closed = output<unknown>();

  protected readonly heading = hoursHeading(this.user);
  protected readonly about = computed(() => formatMonth(readTime(this.day()), this.translations.lang()));
  protected readonly month = new Loading<MorvikUserMonth>();
  /** By their days. */
  private readonly confirmed = signal<Readonly<Record<string, MorvikConfirmedHours>>>({});
  /** Days whose hours were typed, and not confirmed. */
  private readonly typed = signal<readonly string[]>([]);
  protected readonly days = computed(() =>
    this.month.answer()?.data?.map((day) => ({ ...day, ...this.confirmed()[day.day] })),
  );
  /** The one that is looked at more closely. */
  protected readonly opened = signal<string | undefined>(undefined);
  protected readonly icons = { detail: mdiChevronRight, empty: mdiClockOutline };

  private readonly unsaved = new UnsavedWords(
    () => '',
    () => (this.typed().length > 0 ? {} : undefined),
  );

  ngOnInit(): void {
    void this.month.ask(() => this.morvik().getExtraUserHoursInfo(this.user().uId, this.day(), 'monthly'));
  }

  /** The phone's way back leads out of the day first. */
  protected readonly mayDismiss: MayDismiss = (by, over) => {
    if (by === 'slip' && this.opened()) {
      this.opened.set(undefined);
      return false;
    }
    return this.unsaved.mayDiscard(over);
  };

  protected readonly shortDay = (day: string): string => {
    const [date, lang] = [readTime(day), this.translations.lang()];
    return `${formatWeekday(date, lang)} ${formatShortDay(date, lang)}`;
  };
  protected readonly longDay = (day: string): string => formatDay(readTime(day), this.translations.lang());

  protected type({ day }: MorvikUserDay): void {
    this.typed.update((days) => [...days.filter((other) => other !== day), day]);
  }

  protected readonly confirm = async (
    { day, raw_duration }: MorvikUserDay,
    { required, remaining }: Confirmed,
  ): Promise<void> => {
    const morvik = this.morvik();
    this.toasterService.success(`${this.translations.get('MORVIK.CONFIRMING')} ${remainingText(remaining)}`);
    const { remaining_duration, workingDuration, workingDuration_hour, workingDuration_minute } =
      await morvik.validateRemainingDuration({
        user_id: this.user().uId,
        month_date: day,
        validated_by: morvik.userId,
        worked_duration: raw_duration,
        required_duration: required,
        remaining_duration: remaining,
      });
    const told = { remaining_duration, workingDuration, workingDuration_hour, workingDuration_minute };
    this.confirmed.update((all) => ({ ...all, [day]: told }));
    this.typed.update((days) => days.filter((other) => other !== day));
    this.morvikEvents.broadcast('morvikMachineInfoChangedNeedReload');
  };
}
