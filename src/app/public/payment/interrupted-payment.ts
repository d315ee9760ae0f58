import { inject, linkedSignal } from '@angular/core';

import type { Plan } from '../../../contract/billing';
import { Loading } from '../../core/loading';
import { Auth } from '../../session/auth';
import type { RequestFailure } from '../../session/failure-styles';
import { OrganizationSrv } from '../../session/organization-srv';
import {
  UnfinishedPayment,
  completeUnfinishedPayment,
  leaveUnfinishedPayments,
  readUnfinishedPayment,
} from '../../session/unfinished-payments';
import { PlanSrv, bestKnown, isActivated, planDefaults } from './plan-srv';
import { readPurchase } from './purchases';
import type { ChosenPlan } from './subscription';

/**
 * A payment that needs nothing more. Its card may have been charged in addition to the payment that has activated the
 * plan.
 */
export interface SettledPayment {
  readonly payment: UnfinishedPayment;
  /** The plan, which is active now. Absent if the user has lost access to the organization. */
  readonly plan?: Plan;
}

/** Finds out what has become of a payment that the user has started for an organization, in whatever window. */
export class InterruptedPayment {
  private readonly organizationSrv = inject(OrganizationSrv);
  private readonly planSrv = inject(PlanSrv);
  private readonly user = inject(Auth).user;

  readonly looking = new Loading<void>();
  /** Set if nothing is left to do, until the user has read that. */
  readonly settled = linkedSignal<number, SettledPayment | undefined>({
    source: () => this.organizationId(),
    computation: () => undefined,
  });

  /** `resume` is called with the plan of a payment that is still open, or without it if the plan is no longer sold. */
  constructor(
    private readonly cluster: string,
    private readonly organizationId: () => number,
    private readonly resume: (chosen?: ChosenPlan) => void,
  ) {}

  read(): UnfinishedPayment | undefined {
    return readUnfinishedPayment(this.user()?.id, this.organizationId());
  }

  /**
   * Leads to the payment, or tells that it is settled. `openOrganization` resolves with a failure if the organization
   * can't be opened.
   */
  async look(
    payment: UnfinishedPayment,
    openOrganization?: () => Promise<RequestFailure | undefined>,
  ): Promise<void> {
    await this.looking.ask(async (abortSignal) => {
      const { organizationId, planId, before } = payment;
      const isLost = await this.isLost(payment, await openOrganization?.());
      const offered = isLost ? undefined : await this.planSrv.requestPlans(this.cluster, organizationId);
      const owned = await offered?.findOwned();
      const plan = offered?.plans.find(({ id }) => id === planId);
      if (abortSignal.aborted) {
        return;
      }
      if (owned && !isActivated(owned, planId, before)) {
        this.goOn(payment, plan);
      } else {
        this.settled.set({ payment, plan });
      }
    });
  }

  /** Forgets the settled payment, after the user has read about it. */
  endSettled(): void {
    const payment = this.settled()?.payment;
    if (payment) {
      completeUnfinishedPayment(payment);
    }
  }

  /** Whether the user no longer belongs to the organization. Throws `refusal` if it has another reason. */
  private async isLost({ organizationId }: UnfinishedPayment, refusal?: RequestFailure): Promise<boolean> {
    if (!refusal || refusal.unanswered) {
      return false;
    }
    const organizations = await this.organizationSrv.requestMyOrganizations();
    if (organizations.some(({ id }) => id === organizationId)) {
      throw refusal;
    }
    return true;
  }

  private goOn(payment: UnfinishedPayment, offered?: Plan): void {
    const { organizationId, planId, intentId, discountCode, before } = payment;
    const { chosen } = readPurchase(organizationId);
    const known = chosen?.plan.id === planId ? chosen.plan : undefined;
    // A charged card pays for a plan that is no longer on offer, too, even if this window doesn't know its name. But
    // nobody should be asked for a card without knowing what for.
    const nameless = intentId
      ? { ...planDefaults, id: planId, plan_short_name: '', plan_cost_currency: '' }
      : undefined;
    const plan = offered ?? known ?? nameless;
    if (plan) {
      this.resume({
        plan,
        seen: before && bestKnown(before),
        discount: discountCode ? { discountCode } : undefined,
      });
    } else {
      leaveUnfinishedPayments(payment);
      this.resume();
    }
  }
}
