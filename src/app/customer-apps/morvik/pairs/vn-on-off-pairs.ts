import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

import type { MorvikOnOffPair } from '../../../../contract/morvik';

/** When somebody began and ended at a station. Each pair can be corrected, and validated: then it is a job. */
@Component({
  selector: 'vn-on-off-pairs',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnOnOffPairs {
  readonly label = input.required<string>();
  readonly pairs = input.required<readonly MorvikOnOffPair[]>();
  /** One of them has become a job. */
  readonly validated = output();
}
