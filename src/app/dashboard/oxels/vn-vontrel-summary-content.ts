import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'vn-vontrel-summary-content',
  template: 'vn-vontrel-summary-content',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnVontrelSummaryContent {}
