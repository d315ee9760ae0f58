import { ChangeDetectionStrategy, Component, booleanAttribute, input, output } from '@angular/core';

import type { Organization } from '../../../contract/tenant';

/** Names a new organization. */
@Component({
  selector: 'vn-organization',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnOrganization {
  readonly canSkip = input(false, { transform: booleanAttribute });
  readonly created = output<Organization>();
  readonly skipped = output();
}
