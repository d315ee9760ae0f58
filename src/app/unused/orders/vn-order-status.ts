/*
 * Displays the state of an order as a translated text, and hands the order to the state dialog
 * when the button is pressed.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';

import type { Order } from '../../../contract/orders';
import { DialogBoxService } from '../../ui/dialogs/dialog-box-service';
import { stateName } from './state-texts';
import { VnProcessingState } from './vn-processing-state';

/** State of an order, with a button to change it. */
@Component({
  selector: 'vn-order-status',
  imports: [VnProcessingState],
  template: `<vn-processing-state
    [state]="state()"
    action="VERBS.MODIFY"
    [of]="order().id_code"
    (pressed)="change()"
  />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnOrderStatus {
  private readonly dialogBoxService = inject(DialogBoxService);

  readonly order = input.required<Order>();
  readonly statusId = input.required<Order['status_id']>();
  readonly statusName = input.required<Order['status_name']>();
  readonly id = input.required<Order['id']>();

  protected readonly state = computed(() => stateName('ORDER', this.statusName()));

  protected change(): void {
    // Copies the order instead of changing the input. The separate inputs come last so that they
    // win over the fields of `order`.
    const order = {
      ...this.order(),
      id: this.id(),
      status_id: this.statusId(),
      status_name: this.statusName(),
    };
    // Without an `item`, the dialog changes the order as a whole. The saved state returns through
    // `OrderSynchronizer`, not through this call.
    void this.dialogBoxService.open(() => import('./vn-status-dialog').then((m) => m.VnStatusDialog), {
      order,
    });
  }
}
