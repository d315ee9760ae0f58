import { TestBed } from '@angular/core/testing';

import type { Plan } from '../../../contract/billing';
import { Auth } from '../../session/auth';
import { HttpHandler } from '../../session/http-handler';
import { PlanSrv } from './plan-srv';
import { activeIds } from './subscription';

const plan = (id: number, members: number, is_active = false): Partial<Plan> => ({
  id,
  is_active,
  allowed_global_members: members,
  allowed_place_members: 5,
  allowed_global_spaces: 1024,
  allowed_place_spaces: 512,
});

const quota = (members: number | string) => ({
  quota: {
    allowed_members: members,
    allowed_members_place: 5,
    allowed_space: 1024,
    allowed_space_place: 512,
  },
});

const refused = { error: 'No' };
const lost = { error: 'No answer', unanswered: true };

it.each([
  {
    what: 'another organization of the user has a different plan',
    plans: [plan(1, 10), plan(2, 20, true)],
    resources: quota(10),
    active: [1],
    isCertain: true,
  },
  {
    what: 'a yearly plan',
    plans: [plan(1, 10), plan(11, 10, true)],
    resources: quota('10'),
    active: [11],
    isCertain: true,
  },
  {
    what: 'quotas that fit no plan',
    plans: [plan(1, 10), plan(2, 20, true)],
    resources: quota(25),
    active: [2],
  },
  {
    what: 'quotas without those of a single Oxel',
    plans: [plan(1, 10), plan(2, 20, true)],
    resources: { quota: { allowed_members: 10, allowed_space: 1024 } },
    active: [1],
    isCertain: true,
  },
  { what: 'quotas refused by the service', plans: [plan(1, 10, true)], resources: refused, active: [1] },
  { what: 'no answer about quotas', plans: [plan(1, 10, true)], resources: lost, active: [1] },
  { what: 'no quotas in the answer', plans: [plan(1, 10, true)], resources: {}, active: [1] },
])(
  'finds the active plan of an organization: $what',
  async ({ plans, resources, active, isCertain = false }) => {
    const get = async (path: string) => {
      if (path.startsWith('cluster/')) {
        return plans;
      }
      if ('error' in resources) {
        throw resources;
      }
      return resources;
    };
    TestBed.configureTestingModule({
      providers: [
        { provide: HttpHandler, useValue: { get } },
        { provide: Auth, useValue: {} },
      ],
    });
    const planSrv = TestBed.inject(PlanSrv);
    expect(activeIds(await planSrv.requestPlans('pallido', 5))).toEqual(active);
    // A payment counts as completed only if the plan is surely that of this organization, and is new.
    const isActivated = async (before: number[]) =>
      (await planSrv.findActivation('pallido', 5, active[0], before)).isActivated;
    expect([await isActivated([]), await isActivated(active)]).toEqual([isCertain, false]);
  },
);
