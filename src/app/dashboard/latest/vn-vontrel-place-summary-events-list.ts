/*
 * Shows its own tag name as plain text. Whoever places it has to bind an open box to it.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';

import type { OpenBox } from '../../core/open-box';

@Component({
  selector: 'vn-vontrel-place-summary-events-list',
  template: 'vn-vontrel-place-summary-events-list',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnVontrelPlaceSummaryEventsList {
  readonly box = input.required<OpenBox>();
}
