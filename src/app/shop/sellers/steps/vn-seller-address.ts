import { ChangeDetectionStrategy, Component, input } from '@angular/core';

import type { AddressPrefix, SellerFields } from '../seller-words';

/** Where a person lives, or an organization has its office. */
@Component({
  selector: 'vn-seller-address',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnSellerAddress {
  readonly fields = input.required<SellerFields>();
  readonly prefix = input.required<AddressPrefix>();
}
