import { ChangeDetectionStrategy, Component } from '@angular/core';

/** What every article costs, and what is left of its price. */
@Component({
  selector: 'vn-report-costing',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnReportCosting {}
