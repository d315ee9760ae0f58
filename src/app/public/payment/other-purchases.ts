import { inject } from '@angular/core';

import { DialogBoxService } from '../../ui/dialogs/dialog-box-service';
import { PlanSrv } from './plan-srv';
import { ChosenPlan, hasUnexpectedPlan } from './subscription';

/**
 * Question before an organization that already has a paid plan gets another one. Another window may have bought the
 * first.
 */
const secondPlanQuestion = {
  title: 'INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.ACTIVE_TITLE',
  message: 'INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.ACTIVE',
  keep: 'INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.DO_NOT_PAY',
  discard: 'INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.PAY_AGAIN',
} as const;

/** Looks for plans that an organization has got from elsewhere since the user chose one. */
export class OtherPurchases {
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly planSrv = inject(PlanSrv);

  constructor(
    private readonly cluster: () => string,
    private readonly organizationId: () => number,
    private readonly chosen: () => ChosenPlan,
  ) {}

  /** Whether the chosen plan has become active. */
  async haveActivated(): Promise<boolean> {
    const { plan, active } = this.chosen();
    const found = await this.planSrv.findActivation(this.cluster(), this.organizationId(), plan.id, active);
    return found.isActivated;
  }

  /** If the organization has a plan that the user may not know about, asks whether to pay for another one. */
  async allowThis(over: AbortSignal): Promise<boolean> {
    const plans = await this.planSrv.requestPlans(this.cluster(), this.organizationId());
    return (
      !hasUnexpectedPlan(plans, this.chosen()) || this.dialogBoxService.mayDiscard(over, secondPlanQuestion)
    );
  }
}
