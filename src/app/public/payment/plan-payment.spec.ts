/*
 * Runs whole payments through `PlanPayment` against fakes and checks which requests are sent, in
 * which order, and what stays in storage. `createPayment` builds the fakes, which write their
 * steps to one list; `newRequests` empties that list, so an expectation sees only what came after
 * the previous call. A test opens the payment first, since this loads or recalls the order and
 * price, and then pays. Storage, locks and the signed-in user are shared by all tests, so they are
 * reset before and after each one.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';

import type { Charge, Plan } from '../../../contract/billing';
import { Auth } from '../../session/auth';
import { HttpHandler } from '../../session/http-handler';
import { readUnfinishedPayment } from '../../session/unfinished-payments';
import { Translations } from '../../startup/translations';
import { DialogBoxService } from '../../ui/dialogs/dialog-box-service';
import { CardPayment } from './card-payment';
import { PlanPayment } from './plan-payment';
import { readPurchase } from './purchases';

/**
 * `unanswered` means that the service may have acted although no answer came. Without it, as in
 * `refused`, the request is known to have failed.
 */
const lost = { error: 'No answer', unanswered: true };
const refused = { error: 'Not now' };
const user = { id: 1, email: 'anna@vontrel.example' };
const signedIn = signal<typeof user | undefined>(user);

/** Fields of request bodies that the fake service reads. */
interface Body {
  data?: { card: string };
  billing?: { value: unknown }[];
}

/** Names of the locks that are held, in any window. */
const heldLocks = new Set<string>();

/** Fake of `navigator.locks.request` that doesn't wait for a held lock. */
async function request(name: string, _: object, act: () => unknown): Promise<unknown> {
  // A real request would wait for the lock until its signal aborts. `OneWindow` turns the
  // rejection into `false` only if that signal is aborted, so this relies on the mock of
  // `AbortSignal.timeout` below.
  if (heldLocks.has(name)) {
    throw new DOMException('The lock is held', 'TimeoutError');
  }
  heldLocks.add(name);
  try {
    // Holds the lock until the promise from `act` settles, which `OneWindow` brings about in
    // `leave`.
    return await act();
  } finally {
    heldLocks.delete(name);
  }
}

/**
 * Creates a `PlanPayment` with a fake service that records its requests. To make a request fail once, add its name and
 * the failure to `fails`. With `needsOwner`, the cardholder has to confirm payments; with `isBroke`, the card is
 * declined after that. `plans` are the plans of the brand, and `seen` the ids of those that were marked as active when the
 * user chose a plan. `organizations` are those of the user, and `quota` is that of the organization that gets the plan.
 * `paysAgain` is the answer to the question whether to pay all the same.
 */
function createPayment({
  trial = 0,
  price = 19.99,
  needsOwner = false,
  isBroke = false,
  plans = [] as Partial<Plan>[],
  organizations = [{ id: 5 }],
  quota = undefined as object | undefined,
  seen = [] as number[],
  paysAgain = false,
} = {}) {
  const requests: string[] = [];
  const bodies: Record<string, object> = {};
  const fails = new Map<string, object>();
  const charge = { price_incl_vat: price, final_due_amount: price } as Charge;
  let cards = 0;
  // Logs the request before it fails, so failed ones are listed too. The failure is looked up
  // without the detail: `intent` in `fails` also hits `intent of card 1`. It is used up at once,
  // so the next try gets through.
  const record = (request: string, detail = '') => {
    requests.push(request + detail);
    const failure = fails.get(request);
    fails.delete(request);
    if (failure) {
      throw failure;
    }
  };
  // Serves GET and POST alike. Plans, organizations and quotas are answered without being
  // recorded, so the expected lists leave them out. A path without a branch is taken for the
  // payment at the end and throws if its body has no `billing`.
  const answer = async (path: string, body: Body = {}): Promise<object> => {
    bodies[path] = body;
    if (path === 'cluster/pallido/plans') {
      return plans;
    } else if (path === 'organization/my-list') {
      return organizations;
    } else if (path === 'organization/5/resources') {
      return { quota };
    } else if (path === 'store/order') {
      record('order');
      return { order_details: { order_id: 7, expiry_date: '2027-01-25' } };
    } else if (path.startsWith('store/payment/charge/7')) {
      record('price');
      // A copy, so that a test can change `charge` later without changing the price that the page
      // already displays.
      return { ...charge };
    } else if (path === 'organization/update') {
      record('details');
      return { billing_type: 'INVOICE' };
    } else if (path === 'stripe/payment-intent') {
      // The card's name goes into the secret or the intent id, and from there into the recorded
      // payment. So the lists show which card each step used.
      const card = body.data!.card;
      record('intent', ` of ${card}`);
      return needsOwner
        ? { result: { requires_action: true, payment_intent_client_secret: card } }
        : { result: {}, intent: { id: `paid with ${card}` } };
    }
    // The first entry of `billing` is the order id. The second is the charged intent or the stored
    // card, which gives `payment paid with card 1` or `payment 1`.
    record('payment', ` ${body.billing![1].value}`);
    return { invoice_id: 1, transaction_id: 'T1' };
  };
  const handleCardAction = async (card: string) => {
    record('owner');
    return { id: `paid with ${card}`, secret: card };
  };
  const isDeclined = async () => isBroke;
  // Stored cards and newly entered ones share one counter, so a number never stands for two cards
  // of the same page.
  const open = async () => {
    record('dialog');
    return { id: ++cards };
  };
  const mayDiscard = async () => {
    record('question');
    return paysAgain;
  };
  TestBed.configureTestingModule({
    providers: [
      {
        provide: HttpHandler,
        useValue: { get: answer, post: answer, postChange: answer, withLongTimeout: { post: answer } },
      },
      { provide: CardPayment, useValue: { handleCardAction, isDeclined } },
      { provide: DialogBoxService, useValue: { open, mayDiscard } },
      { provide: Translations, useValue: { get: (key: string) => key } },
      { provide: Auth, useValue: { user: signedIn, currentUser: signedIn } },
    ],
  });
  const plan = { id: 3, trial_duration: trial, plan_cost_currency: 'EUR' } as Plan;
  // The classes behind `PlanPayment` call `inject` while they are constructed, which needs an
  // injection context. The last callback appears as `recall` in the list of requests.
  const payment = TestBed.runInInjectionContext(
    () =>
      new PlanPayment(
        () => 'pallido',
        () => 5,
        () => ({ plan, seen }),
        () => record('recall'),
      ),
  );
  const pay = () =>
    payment.pay([], async () => {
      // Recorded before the counter goes up: if entering the card fails, the next try still gets
      // card 1.
      record('card');
      return { card: `card ${++cards}` };
    });
  /** Returns the requests since the last call. */
  const newRequests = () => requests.splice(0).join(', ');
  return { payment, pay, newRequests, fails, charge, bodies };
}

/**
 * A payment left in storage would be recalled by `open` in the next test, and a lock left behind
 * would block it.
 */
const forget = () => {
  [localStorage, sessionStorage].forEach((storage) => storage.clear());
  signedIn.set(user);
  heldLocks.clear();
};
beforeEach(() => {
  forget();
  // Without `locks` in `navigator`, `OneWindow` lets every window go on. The property must be
  // configurable so that it can be deleted afterwards.
  Object.defineProperty(navigator, 'locks', { value: { request }, configurable: true });
  // The signal is aborted from the start, so `OneWindow` reports a held lock as taken by another
  // window and not as an error.
  vi.spyOn(AbortSignal, 'timeout').mockReturnValue(AbortSignal.abort());
  // The time tells payments apart. Only tests can begin two in the same millisecond.
  let now = Date.now();
  vi.spyOn(Date, 'now').mockImplementation(() => ++now);
});
afterEach(() => {
  forget();
  // Other test files run in the same window.
  Reflect.deleteProperty(navigator, 'locks');
  vi.restoreAllMocks();
  vi.useRealTimers();
});

describe('the next try after a failure', () => {
  const again = 'details, price, card, intent of card 2, payment paid with card 2';
  // Each row has the step that fails, its failure and the requests of the next try. Until the card
  // is charged, a new try starts over. After that, it only activates the plan with the same
  // intent, even if the service has refused this once.
  it.each([
    ['details', refused, 'details, price, card, intent of card 1, payment paid with card 1'],
    ['price', lost, 'details, price, card, intent of card 1, payment paid with card 1'],
    ['card', refused, 'details, price, card, intent of card 1, payment paid with card 1'],
    ['intent', refused, again],
    // Another card is only charged after the user has agreed to that.
    ['intent', lost, again.replace('intent', 'question, intent')],
    ['payment', refused, 'payment paid with card 1'],
    ['payment', lost, 'payment paid with card 1'],
  ])('%s: %o', async (what, failure, next) => {
    const { payment, pay, newRequests, fails } = createPayment({ paysAgain: true });
    await payment.open();
    fails.set(what, failure);
    expect(await pay()).toBeUndefined();
    expect(payment.sending.failure()).toBe(failure);
    // The page is locked just when the next try would go on with a charged card instead of asking
    // for details again.
    expect(payment.isLocked()).toBe(!next.startsWith('details'));
    newRequests();
    expect(await pay()).toMatchObject({ mode: 'normal', receipt: { transaction_id: 'T1' } });
    expect(newRequests()).toBe(next);
  });

  // After a refusal, the secret is of no more use and a new card is charged. After a lost answer,
  // the same secret is confirmed again, so there is no second `intent`.
  it.each([
    [refused, 'details, price, card, intent of card 2, owner, payment paid with card 2'],
    [lost, 'owner, payment paid with card 1'],
  ])('the cardholder did not confirm the payment: %o', async (failure, next) => {
    const { payment, pay, newRequests, fails } = createPayment({ needsOwner: true });
    await payment.open();
    fails.set('owner', failure);
    await pay();
    newRequests();
    await pay();
    expect(newRequests()).toBe(next);
  });

  // A refused activation normally keeps the charged card for the next try. Here the card turns out
  // to be declined, so the payment is dropped. `paysAgain` is false, so the second try also shows
  // that no question is asked.
  it('the card was declined after its owner had confirmed the payment', async () => {
    const { payment, pay, newRequests, fails } = createPayment({ needsOwner: true, isBroke: true });
    await payment.open();
    fails.set('payment', refused);
    await pay();
    expect(payment.isLocked()).toBe(false);
    newRequests();
    await pay();
    expect(newRequests()).toBe('details, price, card, intent of card 2, owner, payment paid with card 2');
  });

  it.each([
    ['intent', lost, 'details, price, card, question, intent of card 1, payment paid with card 1'],
    ['payment', refused, 'payment paid with card 1'],
  ])('the page was left after a failure of %s: %o', async (what, failure, next) => {
    const { payment, pay, fails } = createPayment();
    await payment.open();
    fails.set(what, failure);
    await pay();
    // Destroys the injector as if the page were closed, but leaves the storage alone. The next
    // `createPayment` counts its cards from 1 again, so `intent of card 1` below is a newly
    // entered card.
    TestBed.resetTestingModule();

    const later = createPayment({ paysAgain: true });
    await later.payment.open();
    expect(later.payment.unfinished()).toBeDefined();
    expect(later.payment.price.loading.answer()?.order.order_id).toBe(7);
    await later.pay();
    // The list also covers `open`. It has no `order` and no first `price`, because both come from
    // storage.
    expect(later.newRequests()).toBe(next);
    expect(readPurchase(5)).toMatchObject({ bought: { paid: { mode: 'normal' } } });
    expect(readPurchase(5).price).toBeUndefined();
  });

  it('a trial after a card that may have been charged: its refusal or loss changes nothing about that', async () => {
    const { payment, pay, newRequests, fails } = createPayment({ trial: 30, paysAgain: true });
    await payment.open();
    fails.set('intent', lost);
    await pay();
    payment.choose('trial');
    fails.set('payment', refused);
    await pay();
    // Taking back the refused trial recalls the earlier payment from storage, where trials are
    // never kept.
    expect(payment.unfinished()?.about).toMatch(/ORDER_IN_DOUBT$/);
    fails.set('payment', lost);
    await pay();
    newRequests();
    expect(await pay()).toMatchObject({ mode: 'trial' });
    // Card 1 was entered for the lost charge, card 2 was stored for the refused trial, and card 3
    // for the lost one. Only the last can be sent again without asking.
    expect(newRequests()).toBe('payment 3');
  });

  it('asks about an active plan and about a card that may have been charged', async () => {
    const plans = [{ id: 3, plan_cost: '19.99', is_active: true }];
    const { payment, pay, newRequests, fails } = createPayment({ plans, paysAgain: true });
    await payment.open();
    fails.set('intent', lost);
    await pay();
    newRequests();
    await pay();
    // The first question is about the active plan, which is not in `seen`, the second about the
    // lost charge of card 1.
    expect(newRequests()).toBe(
      'details, price, card, question, question, intent of card 2, payment paid with card 2',
    );
  });

  // Nothing is charged for a price of 0, so the user picks a stored card. A refusal makes them
  // pick again; a lost answer repeats the activation with the same card.
  it.each([
    [refused, 'details, price, dialog, payment 2'],
    [lost, 'payment 1'],
  ])('with a saved card: %o', async (failure, next) => {
    const { payment, pay, newRequests, fails } = createPayment({ price: 0 });
    await payment.open();
    fails.set('payment', failure);
    await pay();
    newRequests();
    expect(await pay()).toMatchObject({ mode: 'free' });
    expect(newRequests()).toBe(next);
  });
});

it.each([0, 19.99])('pays only once when called several times, for a price of %d', async (price) => {
  const { payment, pay, newRequests } = createPayment({ price });
  await payment.open();
  // Two calls at the same time and one after the plan is active: just one of the three may return
  // a result.
  const paid = await Promise.all([pay(), pay()]);
  expect([...paid, await pay()].filter(Boolean)).toHaveLength(1);
  expect(newRequests().match(/payment/g)).toHaveLength(1);
});

it.each([
  {
    what: 'the chosen plan',
    plans: [{ id: 3, plan_cost: '19.99', is_active: true }],
    seen: [3],
    asks: true,
  },
  { what: 'a plan bought meanwhile', plans: [{ id: 4, plan_cost: '9', is_active: true }], asks: true },
  {
    what: 'a plan to be replaced',
    plans: [{ id: 4, plan_cost: '9', is_active: true }],
    seen: [4],
    asks: false,
  },
  {
    what: 'a plan to be replaced, which is paid monthly or yearly',
    plans: [4, 14].map((id) => ({ id, plan_cost: '9', is_active: true })),
    seen: [4],
    asks: false,
  },
  { what: 'a free plan', plans: [{ id: 1, plan_cost: '0', is_active: true }], asks: false },
])('asks before paying for an organization that already has $what: $asks', async ({ plans, seen, asks }) => {
  const { payment, pay, newRequests } = createPayment({ plans, seen });
  await payment.open();
  const paid = await pay();
  // `paysAgain` is false, so a question ends the attempt and leaves the page unlocked. Without a
  // question, the payment gets through and the page stays locked.
  expect([!paid, newRequests().includes('question'), payment.isLocked()]).toEqual([asks, asks, !asks]);
});

describe.each([
  { of: 'one organization', organizations: [{ id: 5 }] },
  { of: 'two organizations', organizations: [{ id: 5 }, { id: 6 }] },
])('for the owner of $of', ({ organizations }) => {
  // With one organization, the marked plan is its own. With two, plan 4 is marked whatever
  // organization 5 has, so only the quotas can tell its plan.
  const isOnly = organizations.length === 1;
  const limits = (allowed_global_members: number, allowed_global_spaces: number) => ({
    allowed_global_members,
    allowed_global_spaces,
  });
  /** The service marks the plan of the user's last organization. */
  const plansWith = (own: number) =>
    [
      { id: 1, plan_cost: '0', ...limits(10, 1) },
      { id: 3, plan_cost: '19.99', ...limits(20, 2) },
      { id: 4, plan_cost: '49.95', ...limits(50, 4) },
    ].map((plan) => ({ ...plan, is_active: plan.id === (isOnly ? own : 4) }));

  describe.each([
    { are: "the plan's", more: 0 },
    { are: 'larger', more: 15 },
    { are: 'missing', more: undefined },
  ])('whose quotas are $are', ({ more }) => {
    // Quotas of organization 5 if it has the plan `own`. With 15 more members, plan 1 gives 25
    // members and 1 space: the members alone would also be enough for plan 3, but the space still
    // fits plan 1.
    const quotaWith = (own: number) =>
      more === undefined
        ? undefined
        : { allowed_members: (own === 1 ? 10 : 20) + more, allowed_space: own === 1 ? 1 : 2 };

    it('asks before charging for a plan that another window has bought', async () => {
      // The user saw plans 1 and 4, so plan 3 is news to them. With two organizations and no
      // quotas, only plan 4 is marked; the question then comes because the plan is unknown.
      const options = { organizations, plans: plansWith(3), quota: quotaWith(3), seen: [1, 4] };
      const { payment, pay, newRequests } = createPayment(options);
      await payment.open();
      await pay();
      expect(newRequests()).toBe('order, price, details, price, card, question');
    });

    it('a payment is over once its plan is active, though the answer was lost', async () => {
      const plans = plansWith(1);
      const quota = quotaWith(1);
      // `paysAgain` is needed where the plan can't be known, as the first try would otherwise end
      // at the question.
      const options = { organizations, plans, quota, seen: [1, 4], paysAgain: true };
      const { payment, pay, newRequests, fails } = createPayment(options);
      await payment.open();
      fails.set('payment', lost);
      await pay();
      newRequests();
      // The fake service returns these same objects, so changing them in place makes plan 3 active
      // for the next request.
      Object.assign(plans, plansWith(3));
      Object.assign(quota ?? {}, quotaWith(3));
      await pay();
      // Nobody can tell which of two organizations has the marked plan.
      expect(newRequests()).toBe(isOnly || quota ? 'recall' : 'payment paid with card 1');
    });
  });
});

it('charges nothing while another window pays for the same organization', async () => {
  const { payment, pay, newRequests } = createPayment();
  await payment.open();
  // The name contains the organization's id, so payments for other organizations don't block each
  // other.
  heldLocks.add('payment for 5');
  await pay();
  expect(newRequests()).toBe('order, price');
  expect(payment.sending.failure()?.error).toMatch(/OTHER_WINDOW$/);
  heldLocks.clear();
  expect(await pay()).toBeDefined();
  expect(heldLocks).toEqual(new Set());
});

it('orders only once, and pays nothing until the price has loaded', async () => {
  const { payment, pay, newRequests, fails } = createPayment();
  fails.set('price', refused);
  await payment.open();
  await pay();
  await payment.price.loading.retry();
  // The call of `pay` adds nothing, not even `details`. The retry asks for the price of the
  // existing order.
  expect(newRequests()).toBe('order, price, price');
});

it('charges whole cents, and only the price that was displayed', async () => {
  // Only `setTimeout` is faked, which leaves the mock of `Date.now` in place.
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  const { payment, pay, newRequests, charge, bodies } = createPayment({ price: 24.4 });
  await payment.open();
  // The price changes after it was displayed, so the check after saving the details fails and no
  // card is asked for.
  charge.final_due_amount = charge.price_incl_vat = 2.385;
  await pay();
  expect(newRequests()).toBe('order, price, details, price');
  expect(payment.price.loading.answer()?.charge.price_incl_vat).toBe(2.385);
  expect(payment.sending.failure()).toBeDefined();
  // Nobody could read the new price yet.
  await pay();
  expect(newRequests()).toBe('');
  vi.advanceTimersByTime(1500);
  await pay();
  // In floating point, 2.385 * 100 is 238.49999999999997, which plain rounding would turn into 238
  // cents.
  expect(bodies['stripe/payment-intent']).toMatchObject({ amount: 239, currency: 'EUR', order_id: 7 });
});

// Columns are the price, the trial days and the modes. The first mode is preselected, so a trial
// on top of a price has to be chosen.
it.each([
  [19.99, 0, ['normal']],
  [19.99, 30, ['normal', 'trial']],
  [0, 30, ['trial']],
  [0, 0, ['free']],
])('a price of %d with %d trial days allows the payment modes %o', async (price, trial, modes) => {
  const { payment } = createPayment({ price, trial });
  await payment.open();
  expect([payment.price.modes(), payment.price.mode()]).toEqual([modes, modes[0]]);
});

it('remembers a payment before the card is charged, and only its ids in all windows', async () => {
  const { payment, pay, fails } = createPayment({ needsOwner: true });
  // The lost answer keeps the payment in storage for the last check; a completed one would be
  // removed.
  fails.set('payment', lost);
  await payment.open();
  const begunAt = expect.any(Number);
  const ids = {
    userId: 1,
    organizationId: 5,
    orderId: 7,
    begunAt,
    planId: 3,
    before: { marked: [] },
    receipt: 'INVOICE',
  };
  // Looks into the storage at the moment when the cardholder is asked. A price or secret there
  // would fail the comparison. If it fails, no intent is returned, so the last expectation fails
  // as well.
  vi.spyOn(TestBed.inject(CardPayment), 'handleCardAction').mockImplementation(async () => {
    expect(readUnfinishedPayment(1)).toEqual(ids);
    return { id: 'pi_1', secret: 'pi_1_secret' };
  });
  await pay().catch(() => undefined);
  expect(readUnfinishedPayment(1)).toEqual({ ...ids, intentId: 'pi_1' });
});

it('charges nothing after the page was left', async () => {
  const { payment, newRequests } = createPayment();
  await payment.open();
  // The page closes while the card is being entered. The empty token doesn't matter, since it must
  // never be sent.
  const paying = payment.pay([], async () => {
    TestBed.resetTestingModule();
    return {};
  });
  // Only the requests count here, not whether `pay` resolves or rejects on a closed page.
  await paying.catch(() => undefined);
  expect(newRequests()).toBe('order, price, details, price');
});
