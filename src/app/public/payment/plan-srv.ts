import { Injectable, inject } from '@angular/core';

import type { Plan } from '../../../contract/billing';
import type { QuotaResources } from '../../../contract/plans';
import type { RequestFailure } from '../../session/failure-styles';
import { filled } from '../../session/filled';
import { HttpHandler } from '../../session/http-handler';
import { path } from '../../session/path';
import { PlcsExplSrv } from '../../stores/plcs-expl-srv';
import { activeIds } from './subscription';

/** Defaults for fields that the service may leave out. */
export const blankPlan = {
  type: '',
  plan_title: '',
  plan_icon: '',
  plan_cost: '',
  plan_duration: '',
  trial_duration: 0,
  is_active: false,
  allowed_global_members: 0,
  allowed_place_members: 0,
  allowed_global_guests: 0,
  allowed_global_spaces: 0,
  allowed_place_spaces: 0,
  allowed_global_spaces_unit: '',
  allowed_place_spaces_unit: '',
  assistance_name: '',
};

@Injectable({ providedIn: 'root' })
export class PlanSrv {
  private readonly httpHandler = inject(HttpHandler);
  private readonly plcsExplSrv = inject(PlcsExplSrv);

  /** Returns the plans of a brand. `is_active` marks the plan that this organization has. */
  async requestPlans(cluster: string, organizationId: number): Promise<Plan[]> {
    return (await this.requestWithQuota(cluster, organizationId)).plans;
  }

  /**
   * Also finds out whether the plan `planId` has been activated for the organization. `before` are the plans that it is
   * known to have had already.
   */
  async findActivation(
    cluster: string,
    organizationId: number,
    planId: number,
    before: readonly number[] = [],
  ): Promise<{ plans: Plan[]; isActivated: boolean }> {
    const { plans, quota } = await this.requestWithQuota(cluster, organizationId);
    const isActive = activeIds(plans).includes(planId);
    // Without the quotas, `is_active` may refer to another organization of the user.
    return { plans, isActivated: quota !== undefined && isActive && !before.includes(planId) };
  }

  private async requestWithQuota(
    cluster: string,
    organizationId: number,
  ): Promise<{ plans: Plan[]; quota?: QuotaResources['quota'] }> {
    const [plans, resources] = await Promise.all([
      filled(this.httpHandler.get<Plan[]>(path`cluster/${cluster}/plans`), [blankPlan]),
      this.plcsExplSrv.requestOrgGlobalQuota(organizationId).catch((failure: RequestFailure) => {
        // If the request for the organization's quotas got no answer, fail, since a retry may help. If it was refused,
        // do without the quotas.
        if (failure.unanswered) {
          throw failure;
        }
        return undefined;
      }),
    ]);
    const quota = resources?.quota;
    return { plans: activeFor(quota, plans), quota };
  }
}

/**
 * Sets `is_active` for the plan whose quotas the organization has. The service's own value refers to the user, who may
 * have several organizations, so it only decides between plans with the same quotas.
 */
function activeFor(quota: QuotaResources['quota'] | undefined, plans: Plan[]): Plan[] {
  // The service may leave out the limits of each single Oxel.
  const isOf = (limit: number | undefined, ofPlan: number) => limit === undefined || Number(limit) === ofPlan;
  const plansWithQuota = plans.filter(
    (plan) =>
      Number(quota?.allowed_members) === plan.allowed_global_members &&
      isOf(quota?.allowed_members_place, plan.allowed_place_members) &&
      Number(quota?.allowed_space) === plan.allowed_global_spaces &&
      isOf(quota?.allowed_space_place, plan.allowed_place_spaces),
  );
  if (plansWithQuota.length === 0) {
    return plans;
  }
  const markedByService = plansWithQuota.filter(({ is_active }) => is_active);
  const active = markedByService.length > 0 ? markedByService : plansWithQuota;
  return plans.map((plan) => ({ ...plan, is_active: active.includes(plan) }));
}
