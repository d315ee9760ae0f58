import { ChangeDetectionStrategy, Component } from '@angular/core';

/** Which groups may offer products. */
@Component({
  selector: 'vn-product-rights',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnProductRights {}
