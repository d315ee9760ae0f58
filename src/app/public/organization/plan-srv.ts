/*
 * Fetches the plans on offer in a cluster and passes the reply through `filled` together with
 * `blankPlan`, so that callers can read text, numbers and flags without checking for absent
 * fields.
 */
import { Injectable, inject } from '@angular/core';

import type { Plan } from '../../../contract/billing';
import { filled } from '../../session/filled';
import { HttpHandler } from '../../session/http-handler';
import { path } from '../../session/path';

/** Defaults for fields that the service may leave out. */
const blankPlan = {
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
  assistance_description: '',
};

@Injectable({ providedIn: 'root' })
export class PlanSrv {
  private readonly httpHandler = inject(HttpHandler);

  requestPlans(cluster: string): Promise<Plan[]> {
    // The reply is a list, so the defaults for a single plan are passed inside an array.
    return filled(this.httpHandler.get(path`cluster/${cluster}/plans`), [blankPlan]);
  }
}
