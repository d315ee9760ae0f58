/*
 * Puts its own tag name on the page as text, and requires an open box from its parent.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';

import type { OpenBox } from '../../core/open-box';

@Component({
  selector: 'vn-vontrel-place-summary-media-list',
  template: 'vn-vontrel-place-summary-media-list',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnVontrelPlaceSummaryMediaList {
  readonly box = input.required<OpenBox>();
}
