/*
 * Wraps the history of one order in a closable dialog; the embedded list loads its entries itself,
 * so only the order id passes through here.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

import { TranslatePipe } from '../../startup/translate-pipe';
import { VnDialog } from '../../ui/dialogs/vn-dialog';
import { VnOrderHistory } from './vn-order-history';

/** Dialog with the past states of an order, for its buyer. */
@Component({
  selector: 'vn-order-history-dialog',
  imports: [TranslatePipe, VnDialog, VnOrderHistory],
  template: `
    <vn-dialog
      #dialog
      closable
      wide
      [heading]="'MISC.ORDER_HISTORY' | translate"
      (closed)="closed.emit($event)"
    >
      <vn-order-history [orderId]="orderId()" />
      <button type="button" class="vn-button" (click)="dialog.close()">OK</button>
    </vn-dialog>
  `,
  styles: `
    vn-order-history {
      min-height: 16rem;
    }

    button {
      justify-self: end;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnOrderHistoryDialog {
  /**
   * `VnOrderStatusBasic` sets this input by name when it opens the dialog, so both names must
   * match.
   */
  readonly orderId = input.required<number>();
  /**
   * Passes on the value that the inner dialog closes with.
   */
  readonly closed = output<unknown>();
}
