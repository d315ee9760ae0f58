/*
 * Pages through calendar entries by month, week or day. Its state is three writable signals: the
 * shown period, the date and whether a day is open. The title and the entries in sight are
 * computed from them, with the functions that `periods` holds for the shown period. `move` and
 * `showToday` both go through `show`, which also closes the open day. Creating and opening an
 * event are only broadcast here, for others to handle.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { mdiChevronLeft, mdiChevronRight, mdiPlus } from '@mdi/js';
import { CalendarUtils, DateAdapter } from 'angular-calendar';
import { adapterFactory } from 'angular-calendar/date-adapters/date-fns';
import { endOfDay } from 'date-fns';

import { PLANNER } from '../../core/apps';
import { Broadcaster } from '../../core/broadcaster';
import { CreateProposal } from '../../core/create-proposal';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { boxList } from '../../stores/box-list';
import { ContentLists } from '../../stores/content-lists';
import { VnIcon } from '../../ui/vn-icon';
import { VnLoading } from '../../ui/vn-loading';
import { Entry, entriesOf, entriesWithin } from './entries';
import { PeriodName, periods } from './period';
import { keepPeriodInAddress } from './period-in-address';
import { VnHours } from './vn-hours';
import { VnMonth } from './vn-month';

/** Events of the open box and of all contexts below it. */
@Component({
  selector: 'vn-planner',
  imports: [TranslatePipe, VnHours, VnIcon, VnLoading, VnMonth],
  providers: [CalendarUtils, { provide: DateAdapter, useFactory: adapterFactory }],
  templateUrl: './vn-planner.html',
  styleUrls: ['../../ui/search/bar.scss', './vn-planner.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnPlanner {
  private readonly broadcaster = inject(Broadcaster);
  private readonly contentLists = inject(ContentLists);
  private readonly translations = inject(Translations);

  /** The service sends all events at once, so that another month needs no request. */
  private readonly list = boxList('planner', (objid) => this.contentLists.getCalendarEvents(objid));
  protected readonly loading = this.list.loading;
  protected readonly shown = signal<PeriodName>('month');
  /**
   * Stands for the whole period around it, and in the month view it is the chosen day as well.
   */
  protected readonly date = signal(new Date());
  protected readonly isDayOpen = signal(false);

  /**
   * The title, the filter and `move` all take their functions from here, so they follow a switch
   * of period without cases of their own.
   */
  private readonly period = computed(() => periods[this.shown()]);
  protected readonly title = computed(() => this.period().title(this.date(), this.translations.lang()));
  /**
   * Kept apart from `inSight`, so that a change of date only filters these entries and doesn't
   * build them again.
   */
  private readonly entries = computed(() =>
    entriesOf(this.list.items(), this.translations.get('MISC.UNTITLED')),
  );
  protected readonly inSight = computed(() => {
    const { start, end } = this.period();
    return entriesWithin(this.entries(), start(this.date()), end(this.date()));
  });

  protected readonly icons = { previous: mdiChevronLeft, next: mdiChevronRight, add: mdiPlus };
  /**
   * Every `PeriodName` needs an entry here, because `choice` asserts that it finds one.
   */
  protected readonly choices = [
    { name: 'month', label: 'TIME.MONTH', previous: 'MISC.PREVIOUS_MONTH', next: 'MISC.NEXT_MONTH' },
    { name: 'week', label: 'TIME.WEEK', previous: 'MISC.PREVIOUS_WEEK', next: 'MISC.NEXT_WEEK' },
    { name: 'day', label: 'TIME.DAY', previous: 'MISC.PREVIOUS_DAY', next: 'MISC.NEXT_DAY' },
  ] as const;
  protected readonly choice = computed(() => this.choices.find(({ name }) => name === this.shown())!);

  constructor() {
    // Gets the signals themselves, not their current values, so it can follow later changes and
    // set them too.
    keepPeriodInAddress(this.shown, this.date, this.isDayOpen);
    // A new event starts on the day that the user has last selected or moved to, if that is after today.
    inject(CreateProposal).proposeBy(PLANNER, () =>
      this.date() > endOfDay(new Date()) ? { start: this.date() } : {},
    );
  }

  /**
   * How far one step goes is up to the shown period.
   */
  protected move(steps: number): void {
    this.show(this.period().move(this.date(), steps));
  }

  protected showToday(): void {
    this.show(new Date());
  }

  protected add(): void {
    this.broadcaster.broadcast('APP_CREATE', { appId: PLANNER });
  }

  /**
   * Sends the start along, whereas `add` names none.
   */
  protected create(start: Date): void {
    this.broadcaster.broadcast('APP_CREATE', { appId: PLANNER, start });
  }

  protected open({ event }: Entry): void {
    this.broadcaster.broadcast('EVENT_DIALOG', event);
  }

  /**
   * `isDayOpen` belongs to no particular date. If it stayed true, the day moved to would appear
   * open in the month as soon as it has events.
   */
  private show(date: Date): void {
    this.isDayOpen.set(false);
    this.date.set(date);
  }
}
