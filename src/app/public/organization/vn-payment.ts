import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

import type { ChosenPlan, PaidPlan } from './subscription';

/** Invoice details, what the chosen plan costs, and the way to pay for it. */
@Component({
  selector: 'vn-payment',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnPayment {
  readonly organizationId = input.required<number>();
  readonly chosen = input.required<ChosenPlan>();
  readonly paid = output<PaidPlan>();
}
