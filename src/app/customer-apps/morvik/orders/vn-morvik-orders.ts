import { ChangeDetectionStrategy, Component } from '@angular/core';

/** How far each order is. */
@Component({
  selector: 'vn-morvik-orders',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMorvikOrders {}
