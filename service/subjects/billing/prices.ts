/*
 * Calculates what a plan costs, in whole cents until the reply divides them by 100. `chargeFor`
 * takes off the discount before it adds VAT, while `discountOn` leaves VAT out. Both can refuse
 * instead of returning: for a plan without a price, and for a code that is unknown or expired.
 */
import type { Charge, DiscountReply } from '../../../src/contract/billing';
import { dateOf } from '../../data/days';
import { refuse } from '../../requests/refusal';
import type { StoredOrganization } from '../tenant/data';
import type { StoredPlan } from './first-data/plans';

const discounts = new Map<string, { percentage: number; lastDay?: string }>([
  ['BENVENUTO20', { percentage: 20 }],
  ['OMAGGIO100', { percentage: 100 }],
  ['ESTATE30', { percentage: 30, lastDay: '2025-08-31' }],
]);

/** In percent, by country. Invoices to other countries have no VAT. */
const vatRates = new Map(Object.entries({ AT: 20, DE: 19, ES: 21, FR: 20, IT: 22 }));

/** Calculates the price of an order. `plan_cost` is without VAT, whose rate depends on the country of the invoices. */
export function chargeFor(plan: StoredPlan, { invoices }: StoredOrganization, discountCode?: string): Charge {
  // Without a country, the Italian rate applies.
  const vat_rate = vatRates.get(String(invoices.invoice_country_code ?? 'IT')) ?? 0;
  const withVat = (cents: number) => Math.round((cents * (100 + vat_rate)) / 100);
  const percentage = discountCode === undefined ? 0 : percentageOf(discountCode);
  const price = centsOf(plan);
  const reduced = price - partOf(price, percentage);
  // Each amount is rounded on its own, and the differences are taken from the rounded ones so that
  // the reply adds up. With 49.95, 20 percent off and 22 percent VAT, 4995 is reduced by 999 to
  // 3996, `before` is 6094 and `due` 4875, so the VAT is 8.79 and the discount 12.19.
  const [before, due] = [withVat(price), withVat(reduced)];
  return {
    original_price: before / 100,
    price_excl_vat: reduced / 100,
    price_incl_vat: due / 100,
    vat_rate,
    vat_amount: (due - reduced) / 100,
    currency: plan.plan_cost_currency,
    final_due_amount: due / 100,
    discount_percentage: percentage,
    discount_amount: (before - due) / 100,
  };
}

/** Returns the reduced price that is shown in the list of plans: without VAT, like all prices there. */
export function discountOn(plan: StoredPlan, code: string): DiscountReply {
  const percentage = percentageOf(code);
  const price = centsOf(plan);
  const saved = partOf(price, percentage);
  return { discounted_price: (price - saved) / 100, discount_amount: saved / 100, percentage };
}

const partOf = (cents: number, percentage: number): number => Math.round((cents * percentage) / 100);

/**
 * An empty cost has to be caught first, because `Number('')` is 0 and the plan would be free.
 * Rounding is needed as 19.99 * 100 falls just below 1999.
 */
const centsOf = ({ plan_cost }: StoredPlan): number =>
  plan_cost === ''
    ? refuse(
        'Questo piano non ha ancora un prezzo. Scegline un altro.',
        'This plan has no price yet. Choose another one.',
      )
    : Math.round(Number(plan_cost) * 100);

/**
 * Codes match in upper or lower case. Days are compared as texts, the last day still counts, and
 * "9999" sorts after today's date, so such codes don't expire.
 */
function percentageOf(given: string): number {
  const { percentage, lastDay = '9999' } =
    discounts.get(given.toUpperCase()) ??
    refuse('Questo codice sconto non esiste.', "This discount code doesn't exist.");
  return dateOf('0') <= lastDay
    ? percentage
    : refuse('Questo codice sconto è scaduto.', 'This discount code has expired.');
}
