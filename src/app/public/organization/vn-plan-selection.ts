import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

import type { ChosenPlan } from './subscription';

/** The plans of a brand, to compare and to choose one, with a discount code perhaps. */
@Component({
  selector: 'vn-plan-selection',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnPlanSelection {
  readonly cluster = input.required<string>();
  /** For whom the plan is. */
  readonly organizationId = input.required<number>();
  readonly planSelected = output<ChosenPlan>();
}
