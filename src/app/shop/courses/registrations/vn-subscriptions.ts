/*
 * Loads the registrations for a place that match a search, and shows them in a table. `search()`
 * sends the request through `loading`; `rows` derives the table rows from the answer, and `list`
 * presents them. The request only has the place and the search text, so sorting and paging concern
 * rows that are already here.
 */
import { LowerCasePipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { mdiAccountSchoolOutline } from '@mdi/js';

import type { CourseSubscription } from '../../../../contract/store';
import { BoxSyncService } from '../../../core/box-sync-service';
import { Loading } from '../../../core/loading';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { Translations } from '../../../startup/translations';
import { VnEmpty } from '../../../ui/lists/vn-empty';
import { VnNothingFound } from '../../../ui/lists/vn-nothing-found';
import { VnSearchField } from '../../../ui/search/vn-search-field';
import { HeldList } from '../../../ui/table/held-list';
import { numbered } from '../../../ui/table/numbered';
import { VnColumn } from '../../../ui/table/vn-column';
import { VnTable } from '../../../ui/table/vn-table';
import { CapitalPipe } from '../../../ui/text/capital-pipe';
import { DayPipe } from '../../../ui/text/day-pipe';
import { MembershipService } from './membership-service';

/** Tab with everybody who has registered for a course of the open Oxel. */
@Component({
  selector: 'vn-subscriptions',
  imports: [
    CapitalPipe,
    DayPipe,
    LowerCasePipe,
    TranslatePipe,
    VnColumn,
    VnEmpty,
    VnNothingFound,
    VnSearchField,
    VnTable,
  ],
  templateUrl: './vn-subscriptions.html',
  styleUrls: ['../../../ui/table/tab.scss', './vn-subscriptions.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnSubscriptions {
  private readonly membershipService = inject(MembershipService);
  /**
   * Uses `realPlaceId`, whereas the membership tab sends `objid`. An open box is needed on
   * creation, as reading the id throws without one.
   */
  private readonly placeId = Number(inject(BoxSyncService).value()!.realPlaceId);
  protected readonly lang = inject(Translations).lang;

  private readonly loading = new Loading<readonly CourseSubscription[]>().reloadAfterFailedChange();
  /**
   * Numbers the rows first; `withPeople` then copies each row with its number. The result is kept
   * until a signal that it reads changes.
   */
  private readonly rows = computed(() => numbered(this.loading.answer()).map(withPeople));
  protected readonly list = new HeldList(this.loading, this.rows, {
    by: 'orderCreatedOn',
    order: 'desc',
    perPage: 10,
  });
  protected readonly text = signal('');
  /**
   * The search that the list has taken over, whereas `text` may already hold something newer that
   * the user is still typing.
   */
  protected readonly searched = computed(() => this.list.choice().search);
  protected readonly pageSizes = [5, 10, 15, 20];
  protected readonly icon = mdiAccountSchoolOutline;

  constructor() {
    // Loads the first rows, with an empty search, since `text` has just been created.
    this.search();
  }

  protected search(): void {
    // Read once, so that the list and the request get the same text.
    const search = this.text().trim();
    this.list.restart({ search });
    void this.loading.ask(() => this.membershipService.getSubscriptionsWithSearch(this.placeId, search));
  }
}

/**
 * Adds the text of the column "people", by which the table is also sorted: the attendees, one per line, or else the
 * customer.
 */
function withPeople<Row extends CourseSubscription>(row: Row) {
  // Two attendees give "Anna (A1)" and "Ben (B2)" on separate lines. Without attendees, `join`
  // returns an empty string, not `undefined`, so `||` is needed to reach the customer name.
  const people = row.attendees.map(({ attendeeName, readable_code }) => `${attendeeName} (${readable_code})`);
  return { ...row, people: people.join('\n') || row.customerName };
}
