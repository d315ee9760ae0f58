import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

import type { OrderCount } from '../../../contract/dashboard';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnIcon } from '../vn-icon';

/** Button with the numbers of pending and accepted orders. The parent opens the list of orders when `opened` fires. */
@Component({
  selector: 'vn-vontrel-summary-orders-detail',
  imports: [TranslatePipe, VnIcon],
  templateUrl: './vn-vontrel-summary-orders-detail.html',
  styleUrl: './vn-vontrel-summary-orders-detail.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnVontrelSummaryOrdersDetail {
  readonly heading = input.required<string>();
  readonly icon = input.required<string>();
  readonly orders = input.required<OrderCount>();
  readonly opened = output();
}
