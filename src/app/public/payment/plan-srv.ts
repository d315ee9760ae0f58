import { Injectable, inject } from '@angular/core';

import type { Plan } from '../../../contract/billing';
import type { QuotaResources } from '../../../contract/plans';
import { withinFiveSeconds } from '../../core/once';
import { HttpHandler } from '../../session/http-handler';
import { OrganizationSrv } from '../../session/organization-srv';
import { path } from '../../session/path';
import { withDefaults } from '../../session/with-defaults';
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

/** The plans of a brand, as they are offered to an organization. */
export interface OfferedPlans {
  /** `is_active` marks the plan that the organization has. If `owned` is missing, it may mean another organization. */
  readonly plans: Plan[];
  /** Ids of the plans that the organization has. Absent if nobody can tell. */
  readonly owned?: readonly number[];
}

/** Whether the organization has the plan now, and surely didn't have it `before`. Then the payment for it is over. */
export const isActivated = ({ owned }: OfferedPlans, planId: number, before?: readonly number[]): boolean =>
  before !== undefined && !before.includes(planId) && Boolean(owned?.includes(planId));

@Injectable({ providedIn: 'root' })
export class PlanSrv {
  private readonly httpHandler = inject(HttpHandler);
  private readonly organizationSrv = inject(OrganizationSrv);
  private readonly plcsExplSrv = inject(PlcsExplSrv);

  async requestPlans(cluster: string, organizationId: number): Promise<OfferedPlans> {
    const asked = withDefaults(this.httpHandler.get<Plan[]>(path`cluster/${cluster}/plans`), [planDefaults]);
    const finding = this.findOwned(organizationId, asked).catch(() => undefined);
    const plans = await asked;
    // The plans can be bought without knowing the present one, so don't let the user wait for that.
    const owned = await withinFiveSeconds(finding);
    return {
      plans: owned ? plans.map((plan) => ({ ...plan, is_active: owned.includes(plan.id) })) : plans,
      owned,
    };
  }

  private async findOwned(organizationId: number, asked: Promise<Plan[]>): Promise<number[] | undefined> {
    // Sent before the answer of the other request: over a slow connection, there is no time for both in turn.
    const asking = this.plcsExplSrv.requestOrgGlobalQuota(organizationId).catch(() => undefined);
    const organizations = await this.organizationSrv.requestMyOrganizations().catch(() => ({}));
    const [first, second] = Object.values(organizations);
    if (first?.id === organizationId && !second) {
      return activeIds(await asked);
    }
    // The request for the plans doesn't name an organization, so `is_active` may mean another one of the user.
    const resources = await asking;
    const owned = resources ? largestWithin(resources.quota, await asked) : [];
    return owned.length > 0 ? owned : undefined;
  }
}

const sizeOf = ({ allowed_global_members, allowed_global_spaces }: Plan): number =>
  allowed_global_members * allowed_global_spaces;

/**
 * Returns the ids of the largest plans within the quotas of an organization, which may be higher than those of its plan.
 * Monthly and yearly plans are equally large, and nobody can tell which of them it has.
 */
function largestWithin(quota: QuotaResources['quota'], plans: readonly Plan[]): number[] {
  const fitting = plans.filter(
    (plan) =>
      plan.allowed_global_members <= quota.allowed_members &&
      plan.allowed_global_spaces <= quota.allowed_space,
  );
  const size = Math.max(...fitting.map(sizeOf));
  return fitting.filter((plan) => sizeOf(plan) === size).map(({ id }) => id);
}
