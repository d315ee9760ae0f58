import { inject, linkedSignal, signal } from '@angular/core';

import type { MorvikUserHours, MorvikUsersHours } from '../../../../contract/morvik';
import { nextFrame } from '../../../core/next-frame';
import { Auth } from '../../../session/auth';
import { RequestFailure, shownFailure } from '../../../session/failure-styles';
import { Translations } from '../../../startup/translations';
import { ToasterService } from '../../../ui/toaster-service';
import { MorvikSrv } from '../morvik-srv';
import type { OfDay } from '../of-day';

type Allowed = ReadonlyMap<string, boolean>;

/**
 * Whose activities of a day may be handed on to the management system. A switch shows at once what is wanted, and is back
 * where it was when that can't be. It belongs to its operator, wherever the row stands by then.
 */
export class AllowedToSynch {
  private readonly morvikSrv = inject(MorvikSrv);
  private readonly toasterService = inject(ToasterService);
  private readonly translations = inject(Translations);
  private readonly user = inject(Auth).user;
  /** What is on its way. */
  private readonly wishes = signal<Allowed>(new Map());
  /** Since the list has told. */
  private readonly saved = linkedSignal({
    source: () => this.hours.reply(),
    computation: (): Allowed => new Map(),
  });

  constructor(private readonly hours: OfDay<MorvikUsersHours>) {}

  /** Absent where it doesn't apply. */
  of(row: MorvikUserHours): boolean | undefined {
    const key = this.keyOf(row);
    return this.wishes().get(key) ?? this.saved().get(key) ?? row.allowed_to_synch ?? undefined;
  }

  /** Whoever changes their mind meanwhile is heard as soon as the answer has come. */
  async change(row: MorvikUserHours, isAllowed: boolean): Promise<void> {
    const key = this.keyOf(row);
    const isUnderWay = this.wishes().has(key);
    this.wishes.update((wishes) => new Map(wishes).set(key, isAllowed));
    if (isUnderWay) {
      return;
    }
    const [day, sender] = [this.hours.day(), this.morvikSrv.userId];
    const morvik = this.morvikSrv.hold();
    // To begin a request takes a slow device longer than to move the switch.
    await nextFrame();
    let failure: RequestFailure | undefined;
    for (let sent: boolean | undefined; sent !== this.wishes().get(key);) {
      sent = this.wishes().get(key)!;
      failure = await this.send(morvik, row, day, sent);
      if (this.user()?.id !== sender) {
        return;
      }
      if (!failure) {
        this.saved.update((saved) => new Map(saved).set(key, sent!));
      }
    }
    this.wishes.update((wishes) => new Map([...wishes].filter(([other]) => other !== key)));
    if (failure) {
      this.toasterService.failed(row.userName, failure.error);
    }
    if (this.hours.day() === day && (failure?.unanswered || this.hours.loading.underWay())) {
      // Nobody knows what was done, or the list was asked for before it was.
      await this.hours.load();
    }
  }

  private async send(
    morvik: MorvikSrv,
    { uId }: MorvikUserHours,
    day: string,
    isAllowed: boolean,
  ): Promise<RequestFailure | undefined> {
    try {
      await (isAllowed ? morvik.updateAllowedToSynch(uId, day) : morvik.removeAllowedToSynch(uId, day));
      return undefined;
    } catch (thrown) {
      return shownFailure(thrown, this.translations.get('NOTIFICATIONS.ON_ERROR'));
    }
  }

  private keyOf({ uId }: MorvikUserHours): string {
    return `${uId} on ${this.hours.day()}`;
  }
}
