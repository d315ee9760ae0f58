import { ChangeDetectionStrategy, Component } from '@angular/core';

/** What is sold in the open box, with the way to the food shop. */
@Component({
  selector: 'vn-product-list',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnProductList {}
