/*
 * Shows the state of an order beside a button, and passes the order to `Processing` when the
 * button is pressed. `order` supplies what the dialog needs besides the id and status, which come
 * from their own inputs.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';

import type { Order } from '../../../contract/orders';
import { Processing, stateName } from './processing';
import { VnState } from './vn-state';

/** The state of an order, for those who process it. */
@Component({
  selector: 'vn-order-status',
  imports: [VnState],
  template: `<vn-state
    [state]="state()"
    action="VERBS.MODIFY"
    [of]="order().id_code"
    (pressed)="change()"
  />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnOrderStatus {
  private readonly processing = inject(Processing);

  readonly order = input.required<Order>();
  readonly statusId = input.required<Order['status_id']>();
  readonly statusName = input.required<Order['status_name']>();
  readonly id = input.required<Order['id']>();

  protected readonly state = computed(() => stateName('ORDER', this.statusName()));

  protected change(): void {
    // Order matters here: the inputs after the spread overwrite the order's own fields, and saving
    // addresses the order by this `id`.
    this.processing.changeOrder({
      ...this.order(),
      id: this.id(),
      status_id: this.statusId(),
      status_name: this.statusName(),
    });
  }
}
