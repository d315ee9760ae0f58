import { readStored } from '../../session/stored';
import { PURCHASE } from '../../session/target-state';
import type { InvoiceWords } from './invoice-form';
import type { StartedPayment } from './started-payment';
import type { BoughtPlan, ChosenPlan, Discount, PaymentMode } from './subscription';

/**
 * Progress of buying a plan for an organization. It is kept when the user leaves the step or the page, and when the
 * session expires, so that they find their input again and pay only once.
 */
export interface Purchase {
  /** URL that continues the purchase after a login. Absent if the user has left the purchase. */
  readonly address?: string;
  /** Selection in the list of plans: id of the plan, and discount code. */
  readonly ticked?: { readonly plan: number; readonly code: string; readonly discount?: Discount };
  /** The plan to pay for. */
  readonly chosen?: ChosenPlan;
  readonly invoice?: InvoiceWords;
  readonly mode?: PaymentMode;
  /** A payment that is incomplete, or whose outcome is unknown. Starting another one could charge the card twice. */
  readonly begun?: StartedPayment;
  readonly bought?: BoughtPlan;
}

/** Stands for the id of an organization that is still to be created. */
export const NEW_ORGANIZATION = 0;

/** Key in session storage of all purchases, by organization id. */
const PURCHASES = 'purchases';

/**
 * Fields of a payment that must not get into the browser's storage: the last digits of the card, and the secret with
 * which a page can act for the cardholder.
 */
const secrets = ['last4', 'secret'];

const readAll = () => readStored<Record<number, Purchase>>(PURCHASES, sessionStorage) ?? {};

export const readPurchase = (organizationId: number | undefined): Purchase =>
  readAll()[organizationId ?? NEW_ORGANIZATION] ?? {};

/** Changes a stored purchase. Fields that are `undefined` in `changes` are removed. */
export function keepPurchase(organizationId: number, changes: Purchase): void {
  keepAll({ ...readAll(), [organizationId]: { ...readPurchase(organizationId), ...changes } });
}

/**
 * Call this when the user leaves a purchase. The next login then doesn't continue it, unless the outcome of a payment
 * is unknown.
 */
export function leavePurchases(): void {
  const unfinished = Object.entries(readAll())
    .filter(([, { bought }]) => !bought)
    .map(([id, purchase]) => [id, purchase.begun ? purchase : { ...purchase, address: undefined }]);
  keepAll(Object.fromEntries(unfinished));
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
