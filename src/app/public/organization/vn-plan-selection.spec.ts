/*
 * Drives the plan selection through its rendered page, with a simulated backend and translations
 * that return their own keys. `open` creates the component and answers its first requests; the
 * tests then click, type and answer discount checks by hand, which lets them place user actions
 * between a request and its reply. Emitted choices collect in `selected`, and the ids of active
 * plans in `seenActive`. Session storage outlives a TestBed reset, so opening again within a test
 * acts as a reload.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, TestRequest, provideHttpClientTesting } from '@angular/common/http/testing';
import { signal } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';

import type { Plan } from '../../../contract/billing';
import { ENVIRONMENT_GLOBALS, readSettings } from '../../startup/environment-globals';
import { Translations } from '../../startup/translations';
import type { ChosenPlan } from '../payment/subscription';
import { VnPlanSelection } from './vn-plan-selection';

/**
 * The short name derives from the title, so plans with the same title count as counterparts across
 * periods.
 */
const plan = (id: number, plan_title: string, plan_cost: string, plan_duration = 'MONTHLY'): Plan => ({
  id,
  type: 'pallido',
  plan_title,
  plan_short_name: plan_title.toUpperCase(),
  plan_icon: '',
  plan_cost,
  plan_cost_currency: 'EUR',
  plan_duration,
  trial_duration: 0,
  is_active: false,
  allowed_global_members: 10,
  allowed_place_members: 5,
  allowed_global_guests: 20,
  allowed_global_spaces: 1024,
  allowed_place_spaces: 512,
  allowed_global_spaces_unit: '',
  allowed_place_spaces_unit: '',
  assistance_name: 'E-mail',
  assistance_description: '',
});

const free = plan(1, 'Free', '0');
const solo = plan(2, 'Solo', '4.90');
const team = plan(3, 'Team', '19.99');
/**
 * Shares the short name SOLO with plan 2. The lowercase duration also exercises the
 * case-insensitive period filter.
 */
const soloByYear = plan(12, 'Solo', '49', 'yearly');
const priceless = plan(4, 'Big', '');
const all = [free, solo, team, soloByYear, priceless];

describe('the choice of a plan', () => {
  let fixture: ComponentFixture<VnPlanSelection>;
  let service: HttpTestingController;
  let selected: ChosenPlan[];
  let seenActive: ChosenPlan['seen'];

  const page = () => fixture.nativeElement as HTMLElement;
  const offered = () => [...page().querySelectorAll<HTMLInputElement>('input[name=plan]')];
  const chosen = () => offered().find(({ checked }) => checked)?.id;
  const alerts = () => [...page().querySelectorAll('[role=alert]')].map((one) => one.textContent?.trim());
  const press = async (selector: string) => {
    page().querySelector<HTMLElement>(selector)!.click();
    await fixture.whenStable();
  };
  const choose = ({ id }: Plan) => press(`#plan-${id}`);
  const showPeriod = (at: number) => press(`.period label:nth-child(${at}) input`);
  const proceed = () => press('.proceed button');
  const type = async (code: string) => {
    const field = page().querySelector<HTMLInputElement>('input[name=code]')!;
    field.value = code;
    field.dispatchEvent(new Event('input'));
    await fixture.whenStable();
  };
  // `expectOne` fails unless exactly one check is pending, and takes it off the list, so a later
  // call finds only a newer request.
  const check = () => service.expectOne(({ url }) => url.endsWith('store/discount/apply'));
  // The timeout lets the promise callbacks that follow the response finish before the page is
  // examined.
  const answer = async (request: TestRequest, reply: object | null) => {
    request.flush(reply);
    await new Promise((done) => setTimeout(done));
    await fixture.whenStable();
  };
  const accepted = { discounted_price: 3.92, discount_amount: 0.98, percentage: 20 };

  // A selection stored by one test would otherwise be preselected in the next.
  beforeEach(() => sessionStorage.clear());

  async function open(plans: Plan[] | { error: string }, settings = readSettings()): Promise<void> {
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        { provide: ENVIRONMENT_GLOBALS, useValue: settings },
        { provide: Translations, useValue: { get: (key: string) => key, lang: signal('en') } },
      ],
    });
    service = TestBed.inject(HttpTestingController);
    fixture = TestBed.createComponent(VnPlanSelection);
    fixture.componentRef.setInput('cluster', 'pallido');
    fixture.componentRef.setInput('organizationId', 21);
    selected = [];
    // `seen` is split off so that tests can compare plan and discount alone. `toEqual` ignores an
    // undefined discount, so `{ plan: team }` matches.
    fixture.componentInstance.planSelected.subscribe(({ plan, discount, seen }) => {
      selected.push({ plan, discount });
      seenActive = seen;
    });
    // Runs `ngOnInit`, which reads the required inputs and requests the plans, so the inputs must
    // be set before.
    fixture.detectChanges();
    await tellPlans(plans);
  }

  // Answers both requests that loading the plans takes. An error is sent as the body of a
  // successful response, not as an HTTP failure.
  async function tellPlans(plans: Plan[] | { error: string }): Promise<void> {
    service.expectOne(({ url }) => url.endsWith('organization/my-list')).flush({ 21: { id: 21 } });
    await answer(
      service.expectOne(({ url }) => url.endsWith('cluster/pallido/plans')),
      plans,
    );
  }

  it('preselects the free plan, and keeps the chosen plan when the period changes, or asks for a choice', async () => {
    await open(all);
    expect(chosen()).toBe('plan-1');
    await choose(solo);
    await showPeriod(2);
    expect(chosen()).toBe('plan-12');
    await showPeriod(1);
    await choose(team);
    await showPeriod(2);
    // The chosen plan is only sold monthly. It is not visible among the yearly plans, so it must not be bought.
    await proceed();
    expect(alerts()[0]).toContain('CHOOSE');
    expect(selected).toEqual([]);
    // The pick of plan 3 survived the yearly view, so the monthly list has it chosen again without
    // a click.
    await showPeriod(1);
    await proceed();
    expect(selected).toEqual([{ plan: team }]);
  });

  it('offers only free plans on a phone, and never one without a price', async () => {
    await open([solo, priceless]);
    // The plan without a price stays in the list, but its radio button is disabled.
    expect(offered().map(({ disabled }) => disabled)).toEqual([false, true]);
    TestBed.resetTestingModule();
    await open(all, { ...readSettings(), IS_PHONE_BUILD: true });
    expect(offered().map(({ id }) => id)).toEqual(['plan-1']);
  });

  it('applies an accepted discount code to its plan only', async () => {
    await open(all);
    await choose(solo);
    await type('SAVE20 ');
    await press('.discount button');
    const request = check();
    // The trailing space of the typed code is gone, and the price is the one before the discount:
    // 20% of 4.90 is 0.98, which leaves 3.92.
    expect(request.request.body).toEqual({
      discount_code: 'SAVE20',
      product_ref_id: 2,
      product_type: 'PLAN',
      product_price: '4.90',
      organization_id: 21,
    });
    // The user can't proceed while the discount code is being checked.
    await proceed();
    expect(selected).toEqual([]);
    await answer(request, accepted);
    await proceed();
    // Choosing another plan drops the discount, so team is emitted at once, with no further check
    // to answer.
    await choose(team);
    await proceed();
    expect(selected).toEqual([
      { plan: solo, discount: { ...accepted, discountCode: 'SAVE20' } },
      { plan: team },
    ]);
  });

  it.each([
    { change: 'plan', by: () => choose(team) },
    { change: 'period', by: () => showPeriod(2) },
    { change: 'code', by: () => type('SAVE2') },
  ])('ignores the result of a code check when the $change has changed meanwhile', async ({ by }) => {
    await open(all);
    await choose(solo);
    await type('SAVE20');
    await proceed();
    const late = check();
    await by();
    // Flushing a cancelled request would throw, so this one is still open and the component itself
    // has to disregard the late result.
    await answer(late, accepted);
    expect(selected).toEqual([]);
    expect(page().querySelector('.accepted')).toBeNull();
    // The discount code is checked again, for the plan that is chosen now.
    await proceed();
    await answer(check(), accepted);
    expect(selected).toHaveLength(1);
  });

  it('reports an invalid code before continuing without it, and checks again after a lost answer', async () => {
    await open(all);
    await choose(solo);
    await type('SAVE20');
    await proceed();
    // An empty response to the check of the code counts as no answer.
    await answer(check(), null);
    await proceed();
    await answer(check(), { error: 'It has expired.' });
    // The first alert is the one that asks for a choice of plan, the second belongs to the
    // discount code.
    expect(alerts()[1]).toContain('It has expired.');
    expect(selected).toEqual([]);
    // The rejected code isn't checked again: the plan is emitted without a discount.
    await proceed();
    expect(selected).toEqual([{ plan: solo }]);
  });

  it('remembers which active plans the user has seen, also after a reload', async () => {
    const plans = [solo, team, { ...soloByYear, is_active: true }];
    await open(plans);
    await choose(team);
    await proceed();
    // Plan 12 is active but yearly, and only monthly plans have been displayed so far.
    expect(seenActive).toEqual([]);
    await showPeriod(2);
    // Team has no yearly counterpart, so nothing is chosen, and nothing stored, while the yearly
    // plans are displayed. Returning to the monthly ones makes team chosen again, which stores 12
    // as seen.
    await showPeriod(1);
    TestBed.resetTestingModule();
    await open(plans);
    expect(chosen()).toBe('plan-3');
    await proceed();
    expect(seenActive).toEqual([12]);
    TestBed.resetTestingModule();
    // Plan 12 is no longer active, so it is left out although its id is still stored as seen.
    await open([solo, team, soloByYear]);
    await proceed();
    expect(seenActive).toEqual([]);
  });

  it('displays why the plans failed to load, and retries', async () => {
    await open({ error: 'Not now.' });
    expect(alerts()).toEqual(['Not now.']);
    await press('vn-loading button');
    await tellPlans([solo]);
    // Solo isn't free and no earlier choice is stored, so nothing is preselected.
    expect(chosen()).toBeUndefined();
    expect(offered()).toHaveLength(1);
  });
});
