import { readStored } from '../../session/stored';
import { PURCHASE } from '../../session/target-state';
import type { InvoiceWords } from './invoice-form';
import type { Begun } from './plan-payment';
import type { BoughtPlan, ChosenPlan, Discount, PaymentMode } from './subscription';

/**
 * How far somebody has come with a plan for an organization. It outlives the step, the page and a session that ends by
 * itself: whoever comes back finds what they have chosen and typed, and pays for it once.
 */
export interface Purchase {
  /** The address where the purchase goes on, as long as its buyer has not left it. */
  readonly address?: string;
  /** What stands in the choice of plans. */
  readonly ticked?: { readonly plan: number; readonly code: string; readonly discount?: Discount };
  /** The plan that is to be paid. */
  readonly chosen?: ChosenPlan;
  readonly invoice?: InvoiceWords;
  readonly mode?: PaymentMode;
  /** A payment of which nobody knows yet that it has failed, or that it is complete: another one could charge twice. */
  readonly begun?: Begun;
  readonly bought?: BoughtPlan;
}

/** In session storage: all purchases, by the ids of their organizations. */
const PURCHASES = 'purchases';

/** Never stored: the last digits of the card, and what lets a page act for its owner. */
const secrets = ['last4', 'secret'];

const readAll = () => readStored<Record<number, Purchase>>(PURCHASES, sessionStorage) ?? {};

export const readPurchase = (organizationId: number | undefined): Purchase =>
  readAll()[organizationId ?? 0] ?? {};

/** What is `undefined` in `changes` is forgotten. */
export function keepPurchase(organizationId: number, changes: Purchase): void {
  keepAll({ ...readAll(), [organizationId]: { ...readPurchase(organizationId), ...changes } });
}

/** Whoever was buying a plan is elsewhere now: the next login opens nothing of it by itself but a payment in doubt. */
export function leavePurchases(): void {
  const left = Object.entries(readAll())
    .filter(([, { bought }]) => !bought)
    .map(([id, purchase]) => [id, purchase.begun ? purchase : { ...purchase, address: undefined }]);
  keepAll(Object.fromEntries(left));
}

function keepAll(purchases: Record<number, Purchase>): void {
  const text = JSON.stringify(purchases, (key, value) => (secrets.includes(key) ? undefined : value));
  sessionStorage.setItem(PURCHASES, text);
  const unfinished = Object.values(purchases).find(({ address }) => address)?.address;
  if (unfinished) {
    sessionStorage.setItem(PURCHASE, unfinished);
  } else {
    sessionStorage.removeItem(PURCHASE);
  }
}
