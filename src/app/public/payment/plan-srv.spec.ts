/*
 * Checks how an organization's plan is worked out from the service's marks and the quotas, and
 * when a change of plan ends a payment. The first table feeds canned answers, keyed by request
 * path, through a stubbed `HttpHandler`, so that `PlanSrv` runs with its real logic. The second
 * table passes plan ids straight to `isActivated`, without any request.
 */
import { TestBed } from '@angular/core/testing';

import type { Plan } from '../../../contract/billing';
import { Auth } from '../../session/auth';
import { HttpHandler } from '../../session/http-handler';
import { PlanSrv, bestKnown, isActivated } from './plan-srv';
import { activeIds } from './subscription';

/**
 * Space is the same everywhere and equals that in `quota`, so only the members decide which plan
 * fits and which is largest.
 */
const plan = (id: number, members: number, is_active = false): Partial<Plan> => ({
  id,
  is_active,
  allowed_global_members: members,
  allowed_global_spaces: 1024,
});

/**
 * `members` may be a string, since `<=` converts '10' to a number when it is compared with the
 * plan's limit.
 */
const quota = (members: number | string) => ({
  quota: { allowed_members: members, allowed_space: 1024 },
});

const refused = { error: 'No' };
const lost = { error: 'No answer', unanswered: true };

const only = [{ id: 5 }];
const two = [{ id: 5 }, { id: 6 }];
/** The service marks the plan of organization 6. */
const plans = [plan(1, 10), plan(2, 20, true), plan(3, 30)];
/** Somebody pays the smallest plan by year. */
const yearly = [plan(1, 10), plan(11, 10, true), plan(2, 20)];

// Rows without `owned` expect that nobody can tell the plan. With `yearly`, a quota of 10 fits 1
// and 11. If the other organization has 20, its plan is 2, so the mark on 11 must belong to
// organization 5. If it also has 10, the mark is ambiguous and both ids remain.
it.each([
  { what: 'the only one of the user', organizations: only, resources: quota(30), owned: [2] },
  { what: 'the only one, without quotas', organizations: only, resources: refused, owned: [2] },
  { what: 'one of two', resources: quota('10'), owned: [1] },
  { what: 'one of an unknown number', organizations: refused, resources: quota(10), owned: [1] },
  { what: 'one of two, with more members than its plan has', resources: quota(19), owned: [1] },
  { what: 'one of two, paid yearly', offered: yearly, resources: quota(10), other: quota(20), owned: [11] },
  { what: 'one of two with the same plan', offered: yearly, resources: quota(10), owned: [1, 11] },
  { what: 'one of two, with less than any plan', resources: quota(9) },
  { what: 'one of two, with refused quotas', resources: refused },
  { what: 'one of two, with quotas that got lost', resources: lost },
  { what: 'one of two, without quotas', resources: {} },
])(
  'finds the plan of an organization: $what',
  async ({ organizations = two, offered = plans, resources, other = quota(10), owned }) => {
    const answers: Record<string, object> = {
      'organization/my-list': organizations,
      'organization/5/resources': resources,
      'organization/6/resources': other,
      'cluster/pallido/plans': offered,
    };
    const get = async (path: string) => {
      // An answer with an `error` field becomes a rejected request, so a row can describe a
      // failure as plain data.
      if ('error' in answers[path]) {
        throw answers[path];
      }
      return answers[path];
    };
    TestBed.configureTestingModule({
      providers: [
        { provide: HttpHandler, useValue: { get } },
        { provide: Auth, useValue: {} },
      ],
    });
    const found = await TestBed.inject(PlanSrv).requestPlans('pallido', 5);
    // If the plan is unknown, the list keeps the service's own mark, which is on 2 in `plans`.
    expect([bestKnown(await found.findOwned()), activeIds(found.plans)]).toEqual([owned, owned ?? [2]]);
  },
);

// The plan paid for is 1. Going from [3] to [1, 11] shares no id, so the payment is over; going
// from [11] to [1, 11] shares 11, so the plan may be unchanged. Marks are compared only with
// marks, and quotas with quotas.
it.each([
  { what: 'instead of another one', before: { marked: [3] }, now: { marked: [1] }, isOver: true },
  {
    what: 'or the same by year, instead of another one',
    before: { fitting: [3] },
    now: { fitting: [1, 11] },
    isOver: true,
  },
  {
    what: 'or still the same by year',
    before: { fitting: [11] },
    now: { fitting: [1, 11] },
    isOver: false,
  },
  { what: 'as before', before: { marked: [1] }, now: { marked: [1] }, isOver: false },
  { what: 'but nobody knows what it had', before: undefined, now: { marked: [1] }, isOver: false },
  {
    what: 'by its quotas, which already were larger than its plan',
    before: { marked: [3], fitting: [1] },
    now: { fitting: [1] },
    isOver: false,
  },
])('the payment for a plan is over if the organization has it $what: $isOver', ({ before, now, isOver }) => {
  expect(isActivated(now, 1, before)).toBe(isOver);
});
