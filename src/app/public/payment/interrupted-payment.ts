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
      const refusal = await openOrganization?.();
      const hasAccess = !refusal || refusal.unanswered;
      if (!hasAccess && !(await this.isLost(payment))) {
        throw refusal;
      }
      const { plans, isNew } = await this.requestNews(payment);
      if (abortSignal.aborted) {
        return;
      }
      const chosen = this.planOf(payment, plans);
      if (hasAccess && !isNew) {
        this.resume(chosen);
      } else {
        this.settle(payment, hasAccess ? chosen.plan : undefined);
      }
    });
  }

  private requestNews({ organizationId, planId }: UnfinishedPayment): ReturnType<PlanSrv['requestNews']> {
    const { chosen } = readPurchase(organizationId);
    const before = chosen?.plan.id === planId ? chosen.active : undefined;
    return this.planSrv
      .requestNews(this.cluster, organizationId, planId, before)
      .catch(() => ({ plans: [], isNew: false }));
  }

  /** Whether the user no longer belongs to the organization. */
  private async isLost({ organizationId }: UnfinishedPayment): Promise<boolean> {
    const organizations = await this.organizationSrv.requestMyOrganizations();
    return !Object.values(organizations).some(({ id }) => id === organizationId);
  }

  /** A plan that is no longer on offer can still be paid for. Another window may not know its details. */
  private planOf({ organizationId, planId, discountCode }: UnfinishedPayment, plans: Plan[]): ChosenPlan {
    const { chosen } = readPurchase(organizationId);
    const known = chosen?.plan.id === planId ? chosen : undefined;
    const unknown = { ...blankPlan, id: planId, plan_short_name: '', plan_cost_currency: '' };
    return {
      plan: plans.find(({ id }) => id === planId) ?? known?.plan ?? unknown,
      active: known?.active ?? activeIds(plans),
      discount: discountCode ? { discountCode } : undefined,
    };
  }

  private settle(payment: UnfinishedPayment, plan?: Plan): void {
    const settled: SettledPayment = { number: payment.intentId ?? String(payment.orderId), plan };
    keepPurchase(payment.organizationId, { settled });
    forgetUnfinishedPayment(payment);
    this.settled.set(settled);
  }
}
