/*
 * Writes out its own tag name as text, and can't be used without a bound `box`.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';

import type { OpenBox } from '../../core/open-box';

@Component({
  selector: 'vn-vontrel-place-summary-tasks',
  template: 'vn-vontrel-place-summary-tasks',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnVontrelPlaceSummaryTasks {
  readonly box = input.required<OpenBox>();
}
