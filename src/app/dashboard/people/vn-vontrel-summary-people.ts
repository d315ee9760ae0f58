import { ChangeDetectionStrategy, Component, input } from '@angular/core';

import type { OpenBox } from '../../core/open-box';

@Component({
  selector: 'vn-vontrel-summary-people',
  template: 'vn-vontrel-summary-people',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnVontrelSummaryPeople {
  readonly box = input.required<OpenBox['objid']>();
}
