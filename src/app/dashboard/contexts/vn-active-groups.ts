import { ChangeDetectionStrategy, Component, input } from '@angular/core';

import type { OpenBox } from '../../core/open-box';

@Component({
  selector: 'vn-active-groups',
  template: 'vn-active-groups',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnActiveGroups {
  readonly box = input.required<OpenBox>();
}
