import { Injectable, inject } from '@angular/core';

import type { Plan } from '../../../contract/billing';
import type { QuotaResources } from '../../../contract/plans';
import { withinFiveSeconds } from '../../core/once';
import type { RequestFailure } from '../../session/failure-styles';
import { HttpHandler } from '../../session/http-handler';
import { path } from '../../session/path';
import { withDefaults } from '../../session/with-defaults';
import { Translations } from '../../startup/translations';
import { PlcsExplSrv } from '../../stores/plcs-expl-srv';
import { activeIds } from './subscription';

/** Defaults for fields that the service may leave out. */
export const planDefaults = {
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
  private readonly translations = inject(Translations);
  /** Ids of the organizations whose quotas the service has told since the page was opened. */
  private readonly withQuota = new Set<number>();

  /**
   * Returns the plans of a brand. `is_active` marks the plan that this organization has, or at least the one that the user
   * has for any organization.
   */
  async requestPlans(cluster: string, organizationId: number): Promise<Plan[]> {
    return (await this.requestWithQuota(cluster, organizationId)).plans;
  }

  /**
   * Requests the plans again before a payment, since another window may have bought one. Rejects if the organization's
   * quotas are missing although they were told before: nobody could notice a plan that it has got meanwhile.
   */
  async recheckPlans(cluster: string, organizationId: number): Promise<Plan[]> {
    const wasTold = this.withQuota.has(organizationId);
    const { plans, quota } = await this.requestWithQuota(cluster, organizationId);
    if (wasTold && !quota) {
      const error = this.translations.get('NOTIFICATIONS.ON_ERROR');
      throw { error, unanswered: true } satisfies RequestFailure;
    }
    return plans;
  }

  /**
   * Also finds out whether the plan `planId` has surely been activated for the organization. `before` are the plans that
   * it had already.
   */
  async findActivation(
    cluster: string,
    organizationId: number,
    planId: number,
    before: readonly number[] = [],
  ): Promise<{ plans: Plan[]; isActivated: boolean }> {
    const { plans, isCertain } = await this.requestWithQuota(cluster, organizationId);
    const isActive = activeIds(plans).includes(planId);
    return { plans, isActivated: isCertain && isActive && !before.includes(planId) };
  }

  /** Sets `isCertain` if `is_active` refers to this organization. */
  private async requestWithQuota(
    cluster: string,
    organizationId: number,
  ): Promise<{ plans: Plan[]; isCertain: boolean; quota?: QuotaResources['quota'] }> {
    const asked = this.plcsExplSrv.requestOrgGlobalQuota(organizationId).catch(() => undefined);
    const plans = await withDefaults(this.httpHandler.get<Plan[]>(path`cluster/${cluster}/plans`), [
      planDefaults,
    ]);
    // The plans can be bought without the quotas, so don't let the user wait for them.
    const quota = (await withinFiveSeconds(asked))?.quota;
    if (quota) {
      this.withQuota.add(organizationId);
    }
    const ofOrganization = quota ? plansFor(quota, plans) : [];
    const isCertain = ofOrganization.length > 0;
    return {
      plans: isCertain ? plans.map((plan) => ({ ...plan, is_active: ofOrganization.includes(plan) })) : plans,
      isCertain,
      quota,
    };
  }
}

/**
 * Returns the plans with the quotas that the organization has. The service's own `is_active` refers to the user, who may
 * have several organizations, so it only decides between plans with the same quotas.
 */
function plansFor(quota: QuotaResources['quota'], plans: readonly Plan[]): Plan[] {
  // The service may leave out the limits of each single Oxel.
  const isOf = (limit: number | undefined, ofPlan: number) => limit === undefined || Number(limit) === ofPlan;
  const plansWithQuota = plans.filter(
    (plan) =>
      Number(quota.allowed_members) === plan.allowed_global_members &&
      isOf(quota.allowed_members_place, plan.allowed_place_members) &&
      Number(quota.allowed_space) === plan.allowed_global_spaces &&
      isOf(quota.allowed_space_place, plan.allowed_place_spaces),
  );
  const markedByService = plansWithQuota.filter(({ is_active }) => is_active);
  return markedByService.length > 0 ? markedByService : plansWithQuota;
}
