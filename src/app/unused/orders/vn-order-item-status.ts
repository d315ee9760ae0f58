/*
 * Turns the state of an ordered item into a translation key for display, and opens the state
 * dialog for that item when the button is pressed.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';

import type { Order, OrderItem } from '../../../contract/orders';
import { DialogBoxService } from '../../ui/dialogs/dialog-box-service';
import { stateName } from './state-texts';
import { VnProcessingState } from './vn-processing-state';

/** State of an ordered item, with a button to change it. */
@Component({
  selector: 'vn-order-item-status',
  imports: [VnProcessingState],
  template: `<vn-processing-state
    [state]="state()"
    action="VERBS.MODIFY"
    [of]="item().product_title"
    (pressed)="change()"
  />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnOrderItemStatus {
  private readonly dialogBoxService = inject(DialogBoxService);

  readonly order = input.required<Order>();
  readonly item = input.required<OrderItem>();
  readonly statusName = input.required<OrderItem['status_name']>();
  readonly statusId = input.required<OrderItem['status_id']>();
  readonly orderId = input.required<OrderItem['order_id']>();
  readonly id = input.required<OrderItem['id']>();

  protected readonly state = computed(() => {
    const name = this.statusName();
    // ITEM_CREATED becomes ORDER_ITEM_STATUS.ITEM_CREATED. An empty name gives `undefined`, so no
    // text is shown instead of a key without a state.
    return name ? stateName('ORDER_ITEM', name) : undefined;
  });

  protected change(): void {
    // The separate inputs override the fields of `item`, so the dialog starts from the same state
    // that is displayed here.
    const item = {
      ...this.item(),
      id: this.id(),
      order_id: this.orderId(),
      status_id: this.statusId(),
      status_name: this.statusName(),
    };
    // The dialog's code is imported on demand. Passing `item` makes it change the item rather than
    // the whole order.
    void this.dialogBoxService.open(() => import('./vn-status-dialog').then((m) => m.VnStatusDialog), {
      order: this.order(),
      item,
    });
  }
}
