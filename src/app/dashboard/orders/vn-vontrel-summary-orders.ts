import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'vn-vontrel-summary-orders',
  template: 'vn-vontrel-summary-orders',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnVontrelSummaryOrders {}
