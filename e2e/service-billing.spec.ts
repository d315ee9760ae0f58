/*
 * Takes an organization from its creation to a paid plan through the service's endpoints, and
 * checks what is refused on the way. `Buyer` ties a caller to one organization, whose id goes into
 * each of its requests. An order id comes from `order`, `charge` prices it, `intent` charges a
 * card for it in cents, and `pay` hands in the resulting intent id or a stored card. Refusals
 * arrive as resolved values shaped like `refused`, so the tests compare them with `toEqual`
 * instead of catching errors.
 */
import type { Charge, Plan } from '../src/contract/billing';
import type { Organization } from '../src/contract/tenant';
import { Caller, test } from './callers';
import { expect } from './fixtures';

const SOLO = 302;
/** Id of the plan for 19.99 a month, which has a free trial. */
const TEAM = 303;
const WITHOUT_PRICE = 305;
const refused = { error: expect.any(String) };

/** A user who has just created an organization, and buys a plan for it. */
class Buyer {
  constructor(
    private readonly caller: Caller,
    readonly organization: Organization,
  ) {}

  order(plan: number) {
    const order = { product_type: 'PLAN', product_ref_id: plan, organization_id: this.organization.id };
    return this.caller.ask('POST', 'store/order', order);
  }

  /**
   * Without a code the query still carries an empty `discount_code`, which gives the full price.
   */
  charge(order: string, code = ''): Promise<Charge> {
    const query = `organization_id=${this.organization.id}&discount_code=${code}`;
    return this.caller.ask('GET', `store/payment/charge/${order}?${query}`);
  }

  /** Creates an order and requests its price, which has to happen before paying. */
  async pricedOrder(plan: number, code?: string): Promise<string> {
    // A refused order has no `order_details`, so destructuring throws here. The reply to `charge`
    // is dropped, so a refused code would first show up as a wrong amount later.
    const { order_id } = (await this.order(plan)).order_details;
    await this.charge(order_id, code);
    return order_id;
  }

  /**
   * `amount` is in whole cents including VAT: a final price of 19.51 is sent as 1951.
   */
  intent(order_id: string, card: string, amount: number) {
    return this.caller.ask('POST', 'stripe/payment-intent', {
      data: { paymentMethod: { id: card } },
      amount,
      currency: 'EUR',
      org_id: this.organization.id,
      order_id,
      product_type: 'PLAN',
    });
  }

  /**
   * Turns the fields into name and value pairs, so `{ order_id: 'x' }` becomes `[{ name:
   * 'order_id', value: 'x' }]`.
   */
  pay(payment: Record<string, string | number>) {
    const billing = Object.entries(payment).map(([name, value]) => ({ name, value }));
    return this.caller.ask('POST', 'store/payment', { billing, organization_id: this.organization.id });
  }

  /**
   * `card` is spread last and typed loosely, so a test can replace one valid field with a bad
   * value, even one of the wrong type.
   */
  keepCard(card: object) {
    const valid = { cardholder_name: 'Carla', number: '4242424242424242', exp_month: '01', exp_year: '2099' };
    const path = `organization/${this.organization.id}/credit-card`;
    return this.caller.ask('POST', path, { ...valid, cvc: '012', ...card });
  }
}

const create = (caller: Caller, name: string) => {
  const fields = { name, title: 'Bennett', billing_email: 'carla@vontrel.example', cluster: 'pallido' };
  const profile = { ...fields, pld_terms_and_conditions: true, pln_privacy_policy: true };
  const profile_data = Object.entries(profile).map(([key, value]) => ({ key, value }));
  return caller.ask('POST', 'organization/create', { profile_data });
};

/**
 * The name is fixed, and a taken name is refused, so this works once for each state of the
 * service.
 */
async function newBuyer(caller: Caller): Promise<Buyer> {
  return new Buyer(caller, await create(caller, 'bennett'));
}

test('a new organization gets a unique name, and can create Oxels at once', async ({ signedIn }) => {
  const carla = await signedIn('carla');
  const suggested = async () =>
    (await carla.ask('POST', 'organization/suggest-username', { name: 'Società Bennett' })).username;
  const username = await suggested();
  const { id } = await create(carla, username);
  // The same title must now lead to another suggestion, because the first one has been taken.
  expect(await suggested()).not.toBe(username);
  expect(await carla.ask('POST', 'organization/check-username', { username })).toEqual(refused);
  expect(await create(carla, username)).toEqual(refused);

  // The reply is keyed by organization id, and object keys are strings. A single key also shows
  // that the refused duplicate left no second organization behind.
  expect(Object.keys(await carla.ask('GET', 'organization/my-list'))).toEqual([String(id)]);
  const oxel = { name: 'Studio', cluster_id: 3, organization_id: id, sesscheck: carla.user.id };
  const [{ id: objid }] = await carla.ask('POST', 'place/create', oxel);
  expect(await carla.ask('POST', 'place/update', { action: 'get-this', objid })).toMatchObject({
    organization_title: 'Bennett',
  });
});

test('the price depends on the discount code and the country of the invoice', async ({ signedIn }) => {
  const carla = await signedIn('carla');
  const buyer = await newBuyer(carla);
  const { order_id } = (await buyer.order(TEAM)).order_details;
  // The rows share one order and build on each other: a country stays set for the rows after it,
  // so those without one must come first. VAT is rounded to cents: 22% of 15.99 is 3.5178, hence
  // 3.52 and a total of 19.51.
  for (const { country, code, price_excl_vat, vat_amount, final_due_amount } of [
    { price_excl_vat: 19.99, vat_amount: 4.4, final_due_amount: 24.39 },
    { code: 'BENVENUTO20', price_excl_vat: 15.99, vat_amount: 3.52, final_due_amount: 19.51 },
    { code: 'OMAGGIO100', price_excl_vat: 0, vat_amount: 0, final_due_amount: 0 },
    { country: 'DE', price_excl_vat: 19.99, vat_amount: 3.8, final_due_amount: 23.79 },
    { country: 'US', price_excl_vat: 19.99, vat_amount: 0, final_due_amount: 19.99 },
  ]) {
    if (country) {
      const profile_data = [{ key: 'invoice_country_code', value: country, visibility: 'PRIVATE' }];
      const organization_id = buyer.organization.id;
      await carla.ask('POST', 'organization/update', { profile_data, organization_id });
    }
    const price = { price_excl_vat, vat_amount, final_due_amount };
    expect(await buyer.charge(order_id, code), `${country} ${code}`).toMatchObject(price);
  }
  for (const code of ['ESTATE30', 'NESSUNO']) {
    expect(await buyer.charge(order_id, code), code).toEqual(refused);
  }
  expect(await buyer.order(WITHOUT_PRICE)).toEqual(refused);
  // The code is in lower case here and must still find the discount: 20% off 19.99 leaves 15.99, a
  // reduction of 4.
  const check = {
    discount_code: 'benvenuto20',
    product_ref_id: TEAM,
    organization_id: buyer.organization.id,
  };
  const discount = { discounted_price: 15.99, discount_amount: 4, percentage: 20 };
  expect(await carla.ask('POST', 'store/discount/apply', check)).toEqual(discount);
});

test('an entered card is charged once, but another one for the same order, too; a paid order changes the plan', async ({
  signedIn,
}) => {
  const [carla, anna] = [await signedIn('carla'), await signedIn('anna')];
  const buyer = await newBuyer(carla);
  const order_id = await buyer.pricedOrder(TEAM, 'BENVENUTO20');

  // The order was priced at 19.51 with its code. 2439 is the price without the discount,
  // 1951.0000000000002 is what `19.51 * 100` gives in floating point, and 19.51 is in euros
  // instead of cents.
  for (const amount of [2439, 1951.0000000000002, 19.51]) {
    expect(await buyer.intent(order_id, 'pm_ok_1', amount), String(amount)).toEqual(refused);
  }
  // A declined card is reported inside `result`, not as an error of the request, and the order can
  // still be charged afterwards.
  expect(await buyer.intent(order_id, 'pm_declined_1', 1951)).toEqual({ result: refused });
  const charged = await buyer.intent(order_id, 'pm_ok_1', 1951);
  expect(await buyer.intent(order_id, 'pm_ok_1', 1951)).toEqual(refused);
  expect(await buyer.intent(order_id, 'pm_ok_2', 1951)).toHaveProperty('intent');

  const payment = { order_id, stripeToken: charged.intent.id, discount_code: 'BENVENUTO20' };
  // These three attempts lack the discount code, name an unknown intent, or come from another
  // user. None may use up the order, or the valid payment below would fail.
  expect(await buyer.pay({ order_id, stripeToken: charged.intent.id })).toEqual(refused);
  expect(await buyer.pay({ ...payment, stripeToken: 'pi_1' })).toEqual(refused);
  expect(await new Buyer(anna, buyer.organization).pay(payment)).toEqual(refused);
  const receipt = await buyer.pay(payment);
  expect(receipt).toEqual({ invoice_id: expect.any(Number), transaction_id: expect.any(String) });
  expect(await buyer.pay(payment)).toEqual(refused);
  expect(await buyer.pay({ order_id, saved_cc_id: 1, free_trail: 'YES' })).toEqual(refused);

  const plans: Plan[] = await carla.ask('GET', 'cluster/pallido/plans');
  // `toMatchObject` also compares the length of an array, so this means exactly one active plan.
  expect(plans.filter(({ is_active }) => is_active)).toMatchObject([{ id: TEAM }]);
  const { quota } = await carla.ask('GET', `organization/${buyer.organization.id}/resources`);
  expect(quota).toMatchObject({ allowed_members: 50, allowed_space: 10 * 1024 ** 3 });
});

test('a payment confirmed at the bank is recognised by its id', async ({ signedIn }) => {
  const buyer = await newBuyer(await signedIn('carla'));
  const order_id = await buyer.pricedOrder(SOLO);
  // When the bank has to confirm, there is no `intent`, just a `result` holding a client secret.
  const { result, intent } = await buyer.intent(order_id, 'pm_confirm_1', 598);
  expect(intent).toBeUndefined();
  expect(result.requires_action).toBe(true);
  // The intent id is the part of the secret before `_secret_`: `pi_9_secret_k` gives `pi_9`.
  const [stripeToken] = result.payment_intent_client_secret.split('_secret_');
  expect(await buyer.pay({ order_id, stripeToken })).toHaveProperty('transaction_id');
});

test('a stored card pays only for trials and free plans, and its digits are never stored', async ({
  signedIn,
  service,
}) => {
  const buyer = await newBuyer(await signedIn('carla'));
  // Changing the last digit to 1 breaks the Luhn checksum, whose sum becomes 79 instead of 80. The
  // second number and the last `cvc` have the right digits or nearly so, but are not strings.
  for (const wrong of [
    { number: '4242424242424241' },
    { number: 4242424242424242 },
    { exp_month: '13' },
    { exp_year: '2025' },
    { cvc: 12 },
  ]) {
    expect(await buyer.keepCard(wrong), JSON.stringify(wrong)).toEqual(refused);
  }
  const { id } = await buyer.keepCard({});
  // A number that is already stored is not added again; the reply points to the existing card by
  // its id.
  for (const [number, known] of Object.entries({ '4242424242424242': id, '5555555555554444': 1 })) {
    expect(await buyer.keepCard({ number })).toMatchObject({ CARD_EXIST: true, billing: { id: known } });
  }
  // The recorded requests include the refused cards above, so their digits must be masked as well.
  const bodies = (await service.requests(/credit-card/)).map(({ body }) => body);
  expect(bodies.at(-1)).toMatchObject({ number: '•'.repeat(16), cvc: '•••' });
  expect(JSON.stringify(bodies)).not.toMatch(/4242|5555|012/);

  const card = { saved_cc_id: id, free_trail: 'YES' };
  // The code goes into both the pricing and the payment, since the two have to agree. Without a
  // code, spreading `undefined` adds no field.
  const pay = async (plan: number, code?: string) => {
    const order_id = await buyer.pricedOrder(plan, code);
    return buyer.pay({ order_id, ...card, ...(code && { discount_code: code }) });
  };
  // `SOLO` has no trial, so the stored card is refused until a code brings the price to 0. `TEAM`
  // passes at full price because of its trial.
  expect(await pay(SOLO)).toEqual(refused);
  expect(await pay(SOLO, 'OMAGGIO100')).toHaveProperty('transaction_id');
  expect(await pay(TEAM)).toHaveProperty('transaction_id');
});
