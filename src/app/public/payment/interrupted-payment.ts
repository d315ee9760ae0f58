import { inject, linkedSignal } from '@angular/core';

import type { Plan } from '../../../contract/billing';
import { Loading } from '../../core/loading';
import { Auth } from '../../session/auth';
import type { RequestFailure } from '../../session/failure-styles';
import { OrganizationSrv } from '../../session/organization-srv';
import {
  UnfinishedPayment,
  forgetUnfinishedPayment,
  readUnfinishedPayment,
} from '../../session/unfinished-payments';
import { PlanSrv, blankPlan } from './plan-srv';
import { keepPurchase, readPurchase } from './purchases';
import { ChosenPlan, SettledPayment, activeIds } from './subscription';

/** Finds out what has become of a payment that the user has started for an organization, in whatever window. */
export class InterruptedPayment {
  private readonly organizationSrv = inject(OrganizationSrv);
  private readonly planSrv = inject(PlanSrv);
  private readonly user = inject(Auth).user;

  readonly looking = new Loading<void>();
  /** Set if nothing is left to do, until the user has read that. */
  readonly settled = linkedSignal(() => readPurchase(this.organizationId()).settled);

  /** `resume` is called with the plan of a payment that is still open. */
  constructor(
    private readonly cluster: string,
    private readonly organizationId: () => number,
    private readonly resume: (chosen: ChosenPlan) => void,
  ) {}

  read(): UnfinishedPayment | undefined {
    return readUnfinishedPayment(this.user()?.id, this.organizationId());
  }

  /**
   * Leads to the payment, or tells that it is settled, and forgets it. If the plans can't be loaded, it stays open.
   * `openOrganization` resolves with a failure if the organization can't be opened.
   */
  async look(
    payment: UnfinishedPayment,
    openOrganization?: () => Promise<RequestFailure | undefined>,
  ): Promise<void> {
    await this.looking.ask(async (abortSignal) => {
      const isLost = await this.isLost(payment, await openOrganization?.());
      const found = isLost ? undefined : await this.findPlan(payment);
      if (abortSignal.aborted) {
        return;
      }
      if (found && !found.isActivated) {
        this.resume(found.chosen);
      } else {
        this.settle(payment, found?.chosen.plan);
      }
    });
  }

  /** Whether the user no longer belongs to the organization. Throws `refusal` if it has another reason. */
  private async isLost({ organizationId }: UnfinishedPayment, refusal?: RequestFailure): Promise<boolean> {
    if (!refusal || refusal.unanswered) {
      return false;
    }
    const organizations = await this.organizationSrv.requestMyOrganizations();
    if (Object.values(organizations).some(({ id }) => id === organizationId)) {
      throw refusal;
    }
    return true;
  }

  private async findPlan({
    organizationId,
    planId,
    discountCode,
  }: UnfinishedPayment): Promise<{ chosen: ChosenPlan; isActivated: boolean }> {
    const { chosen } = readPurchase(organizationId);
    const known = chosen?.plan.id === planId ? chosen : undefined;
    const { plans, isActivated } = await this.planSrv
      .findActivation(this.cluster, organizationId, planId, known?.active)
      .catch(() => ({ plans: [], isActivated: false }));
    // A plan that is no longer on offer can still be paid for. Another window may not know its details.
    const unknown = { ...blankPlan, id: planId, plan_short_name: '', plan_cost_currency: '' };
    return {
      chosen: {
        plan: plans.find(({ id }) => id === planId) ?? known?.plan ?? unknown,
        active: known?.active ?? activeIds(plans),
        discount: discountCode ? { discountCode } : undefined,
      },
      isActivated,
    };
  }

  private settle(payment: UnfinishedPayment, plan?: Plan): void {
    const settled: SettledPayment = { number: payment.intentId ?? String(payment.orderId), plan };
    keepPurchase(payment.organizationId, { settled });
    forgetUnfinishedPayment(payment);
    this.settled.set(settled);
  }
}
