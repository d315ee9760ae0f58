import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';

import type { Order } from '../../../contract/orders';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { formatMoney } from '../../ui/text/money';
import { stateName } from './state-texts';
import { VnOrderItemStatus } from './vn-order-item-status';

/**
 * The items of an order, for the expanded row of a table:
 * <vn-order-items *vnDetail="let order of orders" [order]="order" />
 */
@Component({
  selector: 'vn-order-items',
  imports: [TranslatePipe, VnOrderItemStatus],
  templateUrl: './vn-order-items.html',
  styleUrl: './vn-order-items.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnOrderItems {
  private readonly lang = inject(Translations).lang;

  readonly order = input.required<Order>();
  /**
   * Buyers and shop operators see the seller of each item, everybody else (`other`) doesn't. Only operators can change
   * the state of an item.
   */
  readonly reader = input<'operator' | 'buyer' | 'other'>('other');

  protected readonly stateName = stateName;

  protected money(cents: number): string {
    return formatMoney(cents / 100, 'EUR', this.lang());
  }
}
