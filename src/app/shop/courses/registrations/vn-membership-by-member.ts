/*
 * Fills a table with memberships one page at a time, and leads from a row to a dialog about its
 * member or its order. `list` calls the loader with a query. The loader adds the box id and the
 * app uid, numbers the rows and passes on the total. Typed text waits in `text` until `search()`
 * hands it to the list. The box is read once, on creation, so the requests and both dialogs use
 * the same one.
 */
import { LowerCasePipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, linkedSignal } from '@angular/core';
import { mdiCardAccountDetailsOutline } from '@mdi/js';

import type { Membership } from '../../../../contract/store';
import { Appdatasynch } from '../../../core/appdatasynch';
import { BoxSyncService } from '../../../core/box-sync-service';
import { keepChoiceInAddress } from '../../../core/choice-in-address';
import { PagedList } from '../../../core/paged-list';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { Translations } from '../../../startup/translations';
import { DialogBoxService } from '../../../ui/dialogs/dialog-box-service';
import { VnEmpty } from '../../../ui/lists/vn-empty';
import { VnSearchField } from '../../../ui/search/vn-search-field';
import { VnColumn } from '../../../ui/table/vn-column';
import { VnTable } from '../../../ui/table/vn-table';
import { CapitalPipe } from '../../../ui/text/capital-pipe';
import { dayText } from '../../../ui/text/day-pipe';
import { MembershipService } from './membership-service';

/** Tab with the memberships of the open box, and the time for which each is valid. */
@Component({
  selector: 'vn-membership-by-member',
  imports: [CapitalPipe, LowerCasePipe, TranslatePipe, VnColumn, VnEmpty, VnSearchField, VnTable],
  templateUrl: './vn-membership-by-member.html',
  styleUrls: ['../../../ui/table/tab.scss', './vn-membership-by-member.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMembershipByMember {
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly membershipService = inject(MembershipService);
  private readonly translations = inject(Translations);
  /**
   * Needs an open box when the component is created: without one, reading `objid` throws.
   */
  private readonly boxId = Number(inject(BoxSyncService).value()!.objid);
  private readonly appUid = inject(Appdatasynch).value()?.appUID ?? '';
  /**
   * Goes on counting across loads: if the first page gets ids 1 to 25, the next starts at 26. Rows
   * of different pages therefore can't share an id, but a row that is loaded again gets a new one.
   */
  private rowsSoFar = 0;

  protected readonly list = new PagedList(
    async (query) => {
      const { data, total } = await this.membershipService.getMembership(this.boxId, this.appUid, query);
      // The service sends no row ids, and a person can have several memberships: number the rows.
      return { data: data.map((row) => ({ ...row, id: (this.rowsSoFar += 1) })), total };
    },
    { by: 'order_id', order: 'desc', perPage: 25 },
  );
  /**
   * Can be written by the search field, but falls back to the search of the list as soon as the
   * list's choice changes.
   */
  protected readonly text = linkedSignal(() => this.list.choice().search);
  protected readonly pageSizes = [5, 10, 25, 50, 100, 150];
  protected readonly icon = mdiCardAccountDetailsOutline;

  protected readonly product = ({ orders }: Membership) => orders.sub_product_name;
  /**
   * An arrow function keeps `this`, so it still finds `day` when it is passed on as a plain value.
   */
  protected readonly firstDay = ({ start_date }: Membership) => this.day(start_date);
  protected readonly lastDay = ({ end_date }: Membership) => this.day(end_date);

  constructor() {
    // Field initializers run before the constructor body, so `list` exists by now.
    keepChoiceInAddress(this.list);
  }

  protected search(): void {
    // Spaces around the text don't count: " anna " searches for "anna", and spaces alone search
    // for an empty text.
    void this.list.restart({ search: this.text().trim() });
  }

  protected openMember({ member_id: memberId }: Membership): void {
    // The dialog's code is only imported when `load` is called, which keeps it out of the code of
    // this tab.
    const load = () => import('./vn-membership-by-member-dialog').then((m) => m.VnMembershipByMemberDialog);
    void this.dialogBoxService.open(load, { memberId, boxId: this.boxId });
  }

  protected openOrder({ orders: { id: orderId } }: Membership): void {
    const load = () => import('./vn-membership-by-order-dialog').then((m) => m.VnMembershipByOrderDialog);
    void this.dialogBoxService.open(load, { orderId, boxId: this.boxId });
  }

  /** Formats a date with non-breaking spaces, so that it stays on one line. */
  private day(text: string): string {
    // `replaceAll` is needed because a date can have several spaces: `replace` would only change
    // the first one in "1 May 2024".
    return dayText(text, this.translations.lang()).replaceAll(' ', '\u00a0');
  }
}
