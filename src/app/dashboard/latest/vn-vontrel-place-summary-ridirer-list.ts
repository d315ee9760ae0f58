/*
 * Renders the name of its own tag as text. A template that uses it must bind `box`.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';

import type { OpenBox } from '../../core/open-box';

@Component({
  selector: 'vn-vontrel-place-summary-ridirer-list',
  template: 'vn-vontrel-place-summary-ridirer-list',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnVontrelPlaceSummaryRidirerList {
  readonly box = input.required<OpenBox>();
}
