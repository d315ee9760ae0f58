import { Injectable, inject } from '@angular/core';

import type { Plan } from '../../../contract/billing';
import type { QuotaResources } from '../../../contract/plans';
import type { Organization } from '../../../contract/tenant';
import { withinFiveSeconds } from '../../core/once';
import { HttpHandler } from '../../session/http-handler';
import { OrganizationSrv } from '../../session/organization-srv';
import { path } from '../../session/path';
import type { OwnedPlans } from '../../session/unfinished-payments';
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
  /** `is_active` marks the plan that the organization has. If `findOwned` finds none, it may mean another organization. */
  readonly plans: Plan[];
  /** Also waits for the quotas of the organization, which the plans alone may not need. */
  readonly findOwned: () => Promise<OwnedPlans>;
}

/** The plans of which the organization has one, as exactly as possible. `undefined` if nobody can tell. */
export const bestKnown = ({ marked, fitting }: OwnedPlans): readonly number[] | undefined =>
  marked ?? fitting;

/** Whether the organization has the plan now, and surely had none of these `before`. Then the payment for it is over. */
export const isActivated = (now: OwnedPlans, planId: number, before: OwnedPlans = {}): boolean =>
  isNew(planId, now.marked, before.marked) || isNew(planId, now.fitting, before.fitting);

const isNew = (planId: number, now: readonly number[] = [], before?: readonly number[]): boolean =>
  before !== undefined && now.includes(planId) && !now.some((id) => before.includes(id));

@Injectable({ providedIn: 'root' })
export class PlanSrv {
  private readonly httpHandler = inject(HttpHandler);
  private readonly organizationSrv = inject(OrganizationSrv);
  private readonly plcsExplSrv = inject(PlcsExplSrv);

  async requestPlans(cluster: string, organizationId: number): Promise<OfferedPlans> {
    // Sent together with the next request: over a slow connection, one after the other would take too long.
    const organizations = this.organizationSrv.requestMyOrganizations().catch(() => []);
    const quota = this.findQuota(organizationId);
    const plans = await withDefaults(this.httpHandler.get<Plan[]>(path`cluster/${cluster}/plans`), [
      planDefaults,
    ]);
    // The plans can be bought without knowing the present one, so don't let the user wait for that.
    const marked = withinFiveSeconds(
      organizations.then((all) => this.findMarked(plans, organizationId, all, quota)),
    );
    const fitting = withinFiveSeconds(quota.then((known) => largestWithin(known, plans)));
    const ids = (await marked) ?? (await fitting);
    return {
      plans: ids ? plans.map((plan) => ({ ...plan, is_active: ids.includes(plan.id) })) : plans,
      findOwned: async () => ({ marked: await marked, fitting: await fitting }),
    };
  }

  /** Returns the marked plans, or `undefined` if the marks may mean another organization. */
  private async findMarked(
    plans: readonly Plan[],
    organizationId: number,
    organizations: readonly Organization[],
    quota: Promise<Quota | undefined>,
  ): Promise<number[] | undefined> {
    const marked = activeIds(plans);
    const others = organizations.filter(({ id }) => id !== organizationId);
    if (organizations.length > 0 && others.length === 0) {
      return marked;
    }
    // The request for the plans doesn't name an organization, so `is_active` may mean another one of the user. It tells a
    // monthly plan from a yearly one only if no other organization has the same.
    const fitting = largestWithin(await quota, plans);
    const isMarked = (ids: readonly number[] = []) => ids.some((id) => marked.includes(id));
    if (others.length > 0 && isMarked(fitting)) {
      const quotas = await Promise.all(others.map(({ id }) => this.findQuota(id)));
      const ofOthers = quotas.map((other) => largestWithin(other, plans));
      return ofOthers.every((ids) => ids && !isMarked(ids)) ? marked : undefined;
    }
    return undefined;
  }

  private async findQuota(organizationId: number): Promise<Quota | undefined> {
    return (await this.plcsExplSrv.requestOrgGlobalQuota(organizationId).catch(() => undefined))?.quota;
  }
}

type Quota = QuotaResources['quota'];

const sizeOf = ({ allowed_global_members, allowed_global_spaces }: Plan): number =>
  allowed_global_members * allowed_global_spaces;

/**
 * Returns the ids of the largest plans within the quotas of an organization, which may be higher than those of its plan.
 * Monthly and yearly plans are equally large. `undefined` if no plan fits, or the quotas are unknown.
 */
function largestWithin(quota: Quota | undefined, plans: readonly Plan[]): number[] | undefined {
  const fitting = plans.filter(
    (plan) =>
      quota &&
      plan.allowed_global_members <= quota.allowed_members &&
      plan.allowed_global_spaces <= quota.allowed_space,
  );
  const size = Math.max(...fitting.map(sizeOf));
  return fitting.length > 0 ? fitting.filter((plan) => sizeOf(plan) === size).map(({ id }) => id) : undefined;
}
