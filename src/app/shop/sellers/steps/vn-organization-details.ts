import { ChangeDetectionStrategy, Component, input } from '@angular/core';

import type { SellerFields } from '../seller-words';

/** What kind of organization sells, how to reach it, and its tax numbers. */
@Component({
  selector: 'vn-organization-details',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnOrganizationDetails {
  readonly fields = input.required<SellerFields>();
}
