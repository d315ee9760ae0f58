/*
 * Requests the history of an order once, when the component is initialized, and keeps the result
 * in `history` for the template.
 */
import { ChangeDetectionStrategy, Component, OnInit, inject, input } from '@angular/core';

import type { OrderHistoryEntry } from '../../../contract/orders';
import { Loading } from '../../core/loading';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { DayPipe } from '../../ui/text/day-pipe';
import { VnLoading } from '../../ui/vn-loading';
import { OrderSrv } from './order-srv';
import { stateMeaning, stateName } from './state-texts';

/** The past states of an order, each with its date and comment. */
@Component({
  selector: 'vn-order-history',
  imports: [DayPipe, TranslatePipe, VnLoading],
  templateUrl: './vn-order-history.html',
  styleUrl: './vn-order-history.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnOrderHistory implements OnInit {
  private readonly orderSrv = inject(OrderSrv);
  protected readonly lang = inject(Translations).lang;

  readonly orderId = input.required<number>();

  protected readonly history = new Loading<readonly OrderHistoryEntry[]>();
  /**
   * Templates can reach only members of the class, so the imported functions are exposed as
   * fields.
   */
  protected readonly stateName = stateName;
  protected readonly stateMeaning = stateMeaning;

  /**
   * A required input can't be read in the constructor yet, so loading starts here. A later change
   * of `orderId` doesn't load again.
   */
  ngOnInit(): void {
    void this.history.ask(() => this.orderSrv.getOrderHistory(this.orderId()));
  }
}
