import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';

import type { Order } from '../../../contract/orders';
import { DialogBoxService } from '../../ui/dialogs/dialog-box-service';
import { stateName } from './state-texts';
import { VnProcessingState } from './vn-processing-state';

/** State of an order, with a button that opens its history. */
@Component({
  selector: 'vn-order-status-basic',
  imports: [VnProcessingState],
  template: `<vn-processing-state
    [state]="state()"
    action="MISC.VIEW_HISTORY"
    [of]="orderId()"
    (pressed)="open()"
  />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnOrderStatusBasic {
  private readonly dialogBoxService = inject(DialogBoxService);

  readonly orderId = input.required<Order['id']>();
  readonly statusName = input.required<Order['status_name']>();
  /** Not used, since the history is found by `orderId` alone. Kept for tables that set this input. */
  readonly clusterId = input<number>();

  protected readonly state = computed(() => stateName('ORDER', this.statusName()));

  protected open(): void {
    const orderId = this.orderId();
    void this.dialogBoxService.open(
      () => import('./vn-order-history-dialog').then((m) => m.VnOrderHistoryDialog),
      { orderId },
    );
  }
}
