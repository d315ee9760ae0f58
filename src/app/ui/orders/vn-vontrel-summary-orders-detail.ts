import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

import type { OrderCount } from '../../../contract/dashboard';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnIcon } from '../vn-icon';

/** How many orders wait, and how many were accepted. All of it leads to them; what stands inside may say so. */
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
