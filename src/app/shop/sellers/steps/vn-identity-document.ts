import { ChangeDetectionStrategy, Component, input } from '@angular/core';

import type { SellerFields } from '../seller-words';

/** The document that proves who a person is, with its scan. */
@Component({
  selector: 'vn-identity-document',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnIdentityDocument {
  readonly fields = input.required<SellerFields>();
  /** Of a seller that is stored already. */
  readonly sellerId = input<number>();
}
