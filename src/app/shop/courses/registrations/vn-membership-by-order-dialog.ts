/*
 * Loads the memberships of an order as soon as the inputs are set, and shows them in a table.
 * `ngOnInit` sends the request through `loading`, which holds the answer. `list` takes its rows
 * from there, numbered, so nothing has to be copied when the answer arrives.
 */
import { LowerCasePipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, OnInit, inject, input, output } from '@angular/core';
import { mdiCardAccountDetailsOutline } from '@mdi/js';

import type { Membership } from '../../../../contract/store';
import { Loading } from '../../../core/loading';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { Translations } from '../../../startup/translations';
import { VnDialog } from '../../../ui/dialogs/vn-dialog';
import { VnEmpty } from '../../../ui/lists/vn-empty';
import { HeldList } from '../../../ui/table/held-list';
import { numbered } from '../../../ui/table/numbered';
import { VnColumn } from '../../../ui/table/vn-column';
import { VnTable } from '../../../ui/table/vn-table';
import { CapitalPipe } from '../../../ui/text/capital-pipe';
import { DayPipe } from '../../../ui/text/day-pipe';
import { MembershipService } from './membership-service';

/** Dialog with the memberships that were bought with one order. */
@Component({
  selector: 'vn-membership-by-order-dialog',
  imports: [CapitalPipe, DayPipe, LowerCasePipe, TranslatePipe, VnColumn, VnDialog, VnEmpty, VnTable],
  templateUrl: './vn-membership-by-order-dialog.html',
  styleUrl: './membership-dialog.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMembershipByOrderDialog implements OnInit {
  private readonly membershipService = inject(MembershipService);
  protected readonly lang = inject(Translations).lang;

  /**
   * Required inputs have no value yet while the constructor and the field initializers run, and
   * reading them there throws.
   */
  readonly boxId = input.required<number>();
  readonly orderId = input.required<number>();
  readonly closed = output<unknown>();

  private readonly loading = new Loading<readonly Membership[]>();
  /**
   * The rows are passed as a function, because there is no answer yet when this field is set.
   * `numbered` is applied to whatever `loading` holds when the function is called.
   */
  protected readonly list = new HeldList(this.loading, () => numbered(this.loading.answer()));
  protected readonly icon = mdiCardAccountDetailsOutline;

  ngOnInit(): void {
    // Asks here rather than in the constructor, since `boxId` and `orderId` can be read from now
    // on.
    void this.loading.ask(() =>
      this.membershipService.getMemberShipListByOrder(this.boxId(), this.orderId()),
    );
  }
}
