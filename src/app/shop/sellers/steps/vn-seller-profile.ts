import { ChangeDetectionStrategy, Component, input } from '@angular/core';

import type { SellerFields } from '../seller-words';

/** How a seller is introduced to buyers: name, picture, website and a description. */
@Component({
  selector: 'vn-seller-profile',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnSellerProfile {
  readonly fields = input.required<SellerFields>();
}
