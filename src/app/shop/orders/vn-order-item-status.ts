/*
 * Shows the state of an ordered item beside a button, and hands the item to `Processing` when the
 * button is pressed. The separate inputs for status and ids take precedence over the same fields
 * of `item`, in the label as well as in the dialog.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';

import type { Order, OrderItem } from '../../../contract/orders';
import { Processing, stateName } from './processing';
import { VnState } from './vn-state';

/** The state of something that was ordered, for those who process it. */
@Component({
  selector: 'vn-order-item-status',
  imports: [VnState],
  template: `<vn-state
    [state]="state()"
    action="VERBS.MODIFY"
    [of]="item().product_title"
    (pressed)="change()"
  />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnOrderItemStatus {
  private readonly processing = inject(Processing);

  readonly order = input.required<Order>();
  readonly item = input.required<OrderItem>();
  readonly statusName = input.required<OrderItem['status_name']>();
  readonly statusId = input.required<OrderItem['status_id']>();
  readonly orderId = input.required<OrderItem['order_id']>();
  readonly id = input.required<OrderItem['id']>();

  protected readonly state = computed(() => {
    const name = this.statusName();
    // An item without a status name gets no key, so `vn-state` leaves its text empty.
    return name ? stateName('ORDER_ITEM', name) : undefined;
  });

  protected change(): void {
    // The spread comes first so that the inputs below replace its fields; `status_comment` still
    // comes from `item`.
    this.processing.changeItem(this.order(), {
      ...this.item(),
      id: this.id(),
      order_id: this.orderId(),
      status_id: this.statusId(),
      status_name: this.statusName(),
    });
  }
}
