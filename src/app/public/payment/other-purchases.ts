import { inject } from '@angular/core';

import { DialogBoxService } from '../../ui/dialogs/dialog-box-service';
import { PlanSrv } from './plan-srv';
import { ChosenPlan, activeIds, hasUnexpectedPlan } from './subscription';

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

/** Question before a card is charged although an earlier payment may have gone through. */
const secondPaymentQuestion = {
  title: 'INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.UNFINISHED_TITLE',
  message: 'INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.UNFINISHED_AGAIN',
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

  /** Whether the chosen plan has become active. `before` are the plans that the organization had before. */
  async haveActivated(before?: readonly number[]): Promise<boolean> {
    const { id } = this.chosen().plan;
    return (await this.planSrv.findActivation(this.cluster(), this.organizationId(), id, before)).isActivated;
  }

  /**
   * Asks whether to pay all the same if the organization has a plan that the user may not know about, and if `hasDoubt`
   * tells that an earlier payment may have gone through. Returns the ids of the organization's plans, or undefined for
   * "no".
   */
  async allowThis(over: AbortSignal, hasDoubt: boolean): Promise<number[] | undefined> {
    const plans = await this.planSrv.requestPlans(this.cluster(), this.organizationId());
    const isAllowed =
      (!hasUnexpectedPlan(plans, this.chosen()) ||
        (await this.dialogBoxService.mayDiscard(over, secondPlanQuestion))) &&
      (!hasDoubt || (await this.dialogBoxService.mayDiscard(over, secondPaymentQuestion)));
    return isAllowed ? activeIds(plans) : undefined;
  }
}
