/*
 * Shows the working hours of all operators on the chosen day and starts what can be done with
 * them. The day's reply feeds the table, the total and the state of the switches, while dialogs
 * open through one shared method and are loaded on demand. Changes of the transfer permission go
 * through the switches for a single operator and through a confirmation for the whole day. Both
 * keep to the day on which they were started, and both can compare what is shown with a new reply
 * before they send.
 */
import {
  ChangeDetectionStrategy,
  Component,
  InputSignal,
  OutputEmitterRef,
  Type,
  computed,
  inject,
} from '@angular/core';
import {
  mdiAccountClockOutline,
  mdiAlarm,
  mdiAlarmCheck,
  mdiAlarmOff,
  mdiCalendarMonthOutline,
  mdiChevronRight,
  mdiPencilOutline,
} from '@mdi/js';

import type { MorvikUserHours, MorvikUsersHours } from '../../../../contract/morvik';
import { formatDate, readTime } from '../../../core/dates';
import { doOnce } from '../../../core/once';
import { StaleCheck } from '../../../core/stale-check';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { TextKey, Translations } from '../../../startup/translations';
import { DialogBoxService } from '../../../ui/dialogs/dialog-box-service';
import { removing } from '../../../ui/dialogs/removing';
import { VnTick } from '../../../ui/forms/vn-tick';
import { VnEmpty } from '../../../ui/lists/vn-empty';
import { HeldList } from '../../../ui/table/held-list';
import { VnColumn } from '../../../ui/table/vn-column';
import { VnTable } from '../../../ui/table/vn-table';
import { AboutPipe } from '../../../ui/text/about-pipe';
import { CapitalPipe } from '../../../ui/text/capital-pipe';
import { VnIcon } from '../../../ui/vn-icon';
import { DayData } from '../day-data';
import { MorvikEvents } from '../morvik-events';
import { HoursViews, MorvikSrv } from '../morvik-srv';
import { Switches } from '../switches';
import { VnMorvikDay } from '../vn-morvik-day';
import { VnMorvikDuration } from '../vn-morvik-duration';
import { valuesOf } from './hours-values';

/**
 * The look is empty where the icon is neither good nor bad.
 */
interface Alarm {
  readonly icon: string;
  readonly look: string;
  readonly text: TextKey;
}

/** Inputs and outputs that all dialogs about an operator on the chosen day have. */
interface HoursDialog {
  user: InputSignal<MorvikUserHours>;
  day: InputSignal<string>;
  morvik: InputSignal<MorvikSrv>;
  closed: OutputEmitterRef<unknown>;
}

/** The hours of all operators as one value, so that a new operator counts as a change. */
const hoursOfAll = ({ data = [] }: MorvikUsersHours) => ({
  hours: Object.fromEntries(data.map((user) => [user.uId, valuesOf(user)])),
});

/**
 * Working hours of all operators on a day. Users can correct and confirm them, and allow their transfer to the
 * customer's management system.
 */
@Component({
  selector: 'vn-morvik-users',
  imports: [
    AboutPipe,
    CapitalPipe,
    TranslatePipe,
    VnColumn,
    VnEmpty,
    VnIcon,
    VnMorvikDay,
    VnMorvikDuration,
    VnTable,
    VnTick,
  ],
  templateUrl: './vn-morvik-users.html',
  styleUrls: ['../../../ui/table/tab.scss', './vn-morvik-users.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMorvikUsers {
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly morvikEvents = inject(MorvikEvents);
  private readonly morvikSrv = inject(MorvikSrv);
  private readonly confirmed = removing();
  private readonly staleCheck = inject(StaleCheck);
  private readonly translations = inject(Translations);

  private readonly allowed = new Switches();
  /**
   * The time is taken before the request goes out, so it is never later than the state that the
   * reply describes. The isAllowed method hands it to the switches together with the value from
   * the list.
   */
  protected readonly hours = new DayData(async (day) => {
    const askedAt = this.allowed.now();
    return { ...(await this.morvikSrv.getUsersDuration(day)), askedAt };
  });
  protected readonly list = new HeldList(this.hours.loading, () => this.hours.reply()?.data ?? []);
  protected readonly totalDuration = computed(() => this.hours.reply()?.['total-duration'] ?? 0);
  protected readonly icons = {
    detail: mdiChevronRight,
    edit: mdiPencilOutline,
    empty: mdiAccountClockOutline,
    month: mdiCalendarMonthOutline,
  };

  constructor() {
    this.hours.follow();
  }

  /**
   * Icon and text for the records of when an operator started ("on") and stopped ("off") work: none, verified or not
   * verified.
   */
  protected alarmOf({ user_on_off, user_on_off_validated }: MorvikUserHours): Alarm {
    // This comes first because, without records, there is nothing that could be verified, whatever
    // the other field says.
    if (!user_on_off) {
      return { icon: mdiAlarmOff, look: '', text: 'MORVIK.NO_ON_OFF' };
    }
    return user_on_off_validated
      ? { icon: mdiAlarmCheck, look: 'good', text: 'MORVIK.PHRASE.LABEL_50' }
      : { icon: mdiAlarm, look: user_on_off_validated === false ? 'bad' : '', text: 'MORVIK.UNVERIFIED' };
  }

  protected showExtraDetails(user: MorvikUserHours, view: keyof HoursViews): void {
    // Each entry is a function, so the code of a dialog is fetched only when its view is chosen. A
    // new key in HoursViews needs an entry here too, since the lookup below takes any of its keys.
    const views = {
      day: () => import('./vn-user-day').then((m) => m.VnUserDay),
      monthly: () => import('./vn-user-month').then((m) => m.VnUserMonth),
      alarm: () => import('../pairs/vn-user-on-off').then((m) => m.VnUserOnOff),
    };
    this.openAbout(user, views[view]);
  }

  protected editUserHour(user: MorvikUserHours): void {
    this.openAbout(user, () => import('./vn-user-hours-edit').then((m) => m.VnUserHoursEdit));
  }

  /**
   * Whether the hours may be transferred to the customer's management system. `undefined` if the operator has none to
   * transfer.
   */
  protected isAllowed(user: MorvikUserHours): boolean | undefined {
    const isAllowedInList = user.allowed_to_synch;
    // An absent value is returned before the switches are asked, so an operator without hours gets
    // no switch state at all. A plain false does reach them.
    return isAllowedInList === undefined
      ? isAllowedInList
      : this.allowed.isOn(this.switchOf(user), isAllowedInList, this.hours.reply()?.askedAt);
  }

  protected onAllowedToSynchChange(user: MorvikUserHours, isAllowed: boolean): void {
    const { uId, userName } = user;
    // Both are fixed before anything is awaited. If the user moves on to another day meanwhile,
    // the request and the search still concern the day of the switch that was used.
    const [day, morvik] = [this.hours.day(), this.morvikSrv.copy()];
    const find = async () => {
      const { data = [] } = await morvik.getUsersDuration(day);
      return data.find((other) => other.uId === uId);
    };
    // The state before the change is taken from isAllowed, so it includes what the switches know
    // and not just the list. An absent permission counts as off.
    const change = {
      id: this.switchOf(user),
      name: userName,
      wasOn: !!this.isAllowed(user),
      send: async (isOn: boolean) => {
        if (isOn) {
          // Permission applies to the hours that the user has seen. The valuesOf function limits
          // the comparison to barcode, required time and removal, so a different working duration
          // alone doesn't count as a change. Taking permission back needs no such check.
          await this.staleCheck.check({ item: user, find, values: valuesOf });
          await morvik.updateAllowedToSynch(uId, day);
        } else {
          // Without hours to transfer, the list doesn't tell whether the permission was taken back.
          const isTakenBack = async () => (await find())?.allowed_to_synch === false;
          // The second function lets a removal be recognised as done from a fresh list. Only an
          // explicit false proves it: a missing operator or an absent value does not.
          await doOnce(() => morvik.removeAllowedToSynch(uId, day), isTakenBack);
        }
      },
    };
    void this.allowed.turn(change, isAllowed);
  }

  protected onAllDataAllowedToSynchChange(button: Element): void {
    const [day, morvik] = [this.hours.day(), this.morvikSrv.copy()];
    const dayName = formatDate(readTime(day), this.translations.lang());
    const change = {
      name: `${this.translations.get('MORVIK.PHRASE.LABEL_2_1')}, ${dayName}`,
      heading: this.translations.get('MORVIK.PHRASE.LABEL_73'),
      question: this.translations.get('MORVIK.PHRASE.LABEL_74'),
      // The order matters: a rejected check keeps the update from being sent, and a rejected
      // update keeps the event from being broadcast.
      run: async () => {
        await this.staleCheck.check({
          item: this.hours.reply()!,
          // The whole list is fetched again for the same day, and hoursOfAll compares it by
          // operator, so the order of the rows makes no difference.
          find: () => morvik.getUsersDuration(day),
          values: hoursOfAll,
        });
        await morvik.updateAllAllowedToSynch(day);
        this.morvikEvents.broadcast('morvikMachineInfoChangedNeedReload');
      },
      progress: 'MORVIK.PROCESSING',
      done: 'MISC.SAVED',
    } as const;
    void this.confirmed(change, button);
  }

  /**
   * The dialog receives the day as a plain string read at this moment, so it stays with that day
   * even if another one is chosen behind it.
   */
  private openAbout(user: MorvikUserHours, load: () => Promise<Type<HoursDialog>>): void {
    void this.dialogBoxService.open(load, { user, day: this.hours.day(), morvik: this.morvikSrv.copy() });
  }

  /**
   * The day is part of the key, so the same operator has a separate switch on each day: "7 on"
   * followed by one day differs from "7 on" followed by the next.
   */
  private switchOf({ uId }: MorvikUserHours): string {
    return `${uId} on ${this.hours.day()}`;
  }
}
