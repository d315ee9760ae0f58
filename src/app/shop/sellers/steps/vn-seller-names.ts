import { ChangeDetectionStrategy, Component, input } from '@angular/core';

import type { PersonPrefix, SellerFields } from '../seller-words';

/** Who a person is, or who represents an organization. */
@Component({
  selector: 'vn-seller-names',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnSellerNames {
  readonly fields = input.required<SellerFields>();
  readonly prefix = input.required<PersonPrefix>();
}
