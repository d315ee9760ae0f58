import { ChangeDetectionStrategy, Component, input } from '@angular/core';

import type { PersonPrefix, SellerFields } from '../seller-words';

/** When and where that person was born. */
@Component({
  selector: 'vn-seller-birth',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnSellerBirth {
  readonly fields = input.required<SellerFields>();
  readonly prefix = input.required<PersonPrefix>();
}
