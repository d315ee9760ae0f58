import { ChangeDetectionStrategy, Component } from '@angular/core';

/** How many orders wait for each seller. */
@Component({
  selector: 'vn-provider-orders',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnProviderOrders {}
