import { ChangeDetectionStrategy, Component, booleanAttribute, input, output } from '@angular/core';

import type { Plan } from '../../../contract/billing';
import type { PaidPlan } from './subscription';

/** What was bought, and the way on. */
@Component({
  selector: 'vn-confirmation',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnConfirmation {
  readonly plan = input.required<Plan>();
  /** None for a free plan. */
  readonly paid = input<PaidPlan>();
  /** The user came to create one, and goes on with it in a moment. */
  readonly leadsToOxel = input(false, { transform: booleanAttribute });
  readonly read = output();
}
