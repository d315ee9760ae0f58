/*
 * Loads the hours of one day and hands them, filtered by operator, to the table of pairs. The
 * reply held by `hours` supplies both the entries of the operator filter and the groups that are
 * shown. Filtering works on the groups that are already loaded, so choosing an operator needs no
 * request of its own. The filter, the search and the button for all operators go through
 * `changeUsers`, which also turns back to the first page.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';

import { TranslatePipe } from '../../../startup/translate-pipe';
import { Translations } from '../../../startup/translations';
import { VnFilter } from '../../../ui/filters/vn-filter';
import { HeldList } from '../../../ui/table/held-list';
import { ALL, MorvikSrv } from '../morvik-srv';
import { DayData } from '../day-data';
import { VnMorvikDay } from '../vn-morvik-day';
import type { OnOffGroup } from './on-off-row';
import type { OnOffLookup } from './pair-validation';
import { VnOnOffPairs } from './vn-on-off-pairs';

/**
 * Tab with the "on" and "off" records of a day: when operators started and ended work at each station. A pair of these
 * records can be made into a job.
 */
@Component({
  selector: 'vn-morvik-users-hours',
  imports: [TranslatePipe, VnFilter, VnMorvikDay, VnOnOffPairs],
  template: `
    <div class="bar">
      <vn-morvik-day [of]="hours" [found]="groups.total()" (searched)="changeUsers(all)">
        <vn-filter
          [label]="'MORVIK.PHRASE.LABEL_5' | translate"
          [options]="operators()"
          [chosen]="operator()"
          [isNarrowed]="operator() !== all"
          (picked)="changeUsers($event)"
        />
      </vn-morvik-day>
    </div>
    <vn-on-off-pairs
      isSortable
      [label]="'MORVIK.PHRASE.LABEL_2_1' | translate"
      [groups]="groups"
      [pageSizes]="pageSizes"
      [morvik]="morvikSrv"
      [lookUp]="lookUp()"
    >
      @if (operator() !== all) {
        <button type="button" class="vn-button quiet" (click)="changeUsers(all)">
          {{ 'MORVIK.ALL_OPERATORS' | translate }}
        </button>
      }
    </vn-on-off-pairs>
  `,
  styleUrl: '../../../ui/table/tab.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMorvikUsersHours {
  private readonly translations = inject(Translations);
  private readonly chosen = signal(ALL);

  protected readonly morvikSrv = inject(MorvikSrv);
  protected readonly hours = new DayData((day) => this.morvikSrv.getUserHoursInfo(day));
  /**
   * Gives the table a way to fetch the groups again. The day is read outside the returned
   * function, so that function keeps asking for the day it was created for, and a change of day
   * yields a new one. A reply without `items` counts as an empty list.
   */
  protected readonly lookUp = computed<OnOffLookup>(() => {
    const day = this.hours.day();
    return async (morvik) => (await morvik.getUserHoursInfo(day)).items ?? [];
  });

  /**
   * Ids become strings, the type that `chosen` holds and `changeUsers` receives. Until there is a
   * reply, the only entry is the one for all operators.
   */
  protected readonly operators = computed(() => [
    { id: ALL, title: this.translations.get('MORVIK.ALL_OPERATORS') },
    ...(this.hours.reply()?.users ?? []).map(({ user_id, user_name }) => ({
      id: `${user_id}`,
      title: user_name,
    })),
  ]);
  /** The operator to filter by. Falls back to all if the chosen one has no records on this day. */
  protected readonly operator = computed(() =>
    this.operators().some(({ id }) => id === this.chosen()) ? this.chosen() : ALL,
  );
  protected readonly groups = new HeldList<OnOffGroup>(
    this.hours.loading,
    computed(() => {
      // Reads `operator` rather than `chosen`. If '12' was chosen and this day has no such user,
      // the value here is `ALL`, and the whole list appears instead of an empty one.
      const operator = this.operator();
      const all = this.hours.reply()?.items ?? [];
      return operator === ALL ? all : all.filter(({ user_id }) => user_id === operator);
    }),
    { perPage: 50 },
  );
  protected readonly pageSizes = [5, 10, 15, 20, 30, 50];
  protected readonly all = ALL;

  constructor() {
    this.hours.follow();
  }

  /**
   * Returns to page 1 because the new list may be shorter than the open page requires: with 50 per
   * page, 120 groups have a page 3, but 20 groups don't.
   */
  protected changeUsers(operator: string): void {
    this.chosen.set(operator);
    this.groups.openPage(1);
  }
}
