import { isLike, readStored } from '../../session/stored';
import { PURCHASE } from '../../session/target-state';
import type { InvoiceWords } from './invoice-form';
import type { OwnPayment } from './payment-memory';
import type { BoughtPlan, ChosenPlan, PaymentMode, SettledPayment } from './subscription';

/**
 * Progress of buying a plan for an organization. It is kept when the user leaves the step or the page, and when the
 * session expires, so that they find their input again and pay only once.
 */
export interface Purchase {
  /** URL that continues the purchase after a login. Absent if the user has left the purchase. */
  readonly address?: string;
  /** Selection in the list of plans: id of the plan, discount code, and whether that was accepted. */
  readonly ticked?: { readonly plan: number; readonly code: string; readonly isAccepted?: boolean };
  /** The plan to pay for. */
  readonly chosen?: ChosenPlan;
  readonly invoice?: InvoiceWords;
  readonly mode?: PaymentMode;
  /** The payment that this window has started. It only counts while `UnfinishedPayment` names the same order. */
  readonly begun?: OwnPayment;
  readonly bought?: BoughtPlan;
  /** An earlier payment that needs nothing more, until the user has read that. */
  readonly settled?: SettledPayment;
}

/** Fields that former versions of the client may have stored in another form. */
const samples: Readonly<Record<string, unknown>> = {
  address: '',
  ticked: { plan: 0, code: '' },
  chosen: { plan: { id: 0 } },
  begun: { order: { order_id: 0 } },
  bought: { plan: { id: 0 } },
  settled: { number: '' },
};

/** Stands for the id of an organization that is still to be created. */
export const NEW_ORGANIZATION = 0;

/** Key in session storage of all purchases, by organization id. */
const PURCHASES = 'purchases';

/** Field of a card token that must not get into the browser's storage. */
const LAST_DIGITS = 'last4';

function readAll(): Record<number, Purchase> {
  const purchases = readStored<Record<number, Purchase>>(PURCHASES, {}, sessionStorage) ?? {};
  return Object.fromEntries(Object.entries(purchases).map(([id, purchase]) => [id, wellFormed(purchase)]));
}

const wellFormed = (purchase: Purchase): Purchase =>
  Object.fromEntries(
    Object.entries(Object(purchase)).filter(
      ([name, value]) => !(name in samples) || isLike(value, samples[name]),
    ),
  );

export const readPurchase = (organizationId: number | undefined): Purchase =>
  readAll()[organizationId ?? NEW_ORGANIZATION] ?? {};

/** Changes a stored purchase. Fields that are `undefined` in `changes` are removed. */
export function keepPurchase(organizationId: number, changes: Purchase): void {
  keepAll({ ...readAll(), [organizationId]: { ...readPurchase(organizationId), ...changes } });
}

/** Call this when the service no longer accepts the discount code, or else the list of plans would still promise it. */
export function forgetDiscount(organizationId: number): void {
  const { ticked, chosen } = readPurchase(organizationId);
  keepPurchase(organizationId, {
    ticked: ticked && { plan: ticked.plan, code: '' },
    chosen: chosen && { ...chosen, discount: undefined },
  });
}

/** Call this when the user leaves a purchase. The next login then doesn't continue it. */
export function leavePurchases(): void {
  const unfinished = Object.entries(readAll())
    .filter(([, { bought, settled }]) => !bought && !settled)
    .map(([id, purchase]) => [id, { ...purchase, address: undefined }]);
  keepAll(Object.fromEntries(unfinished));
}

function keepAll(purchases: Record<number, Purchase>): void {
  const text = JSON.stringify(purchases, (key, value) => (key === LAST_DIGITS ? undefined : value));
  sessionStorage.setItem(PURCHASES, text);
  const unfinished = Object.values(purchases).find(({ address }) => address)?.address;
  if (unfinished) {
    sessionStorage.setItem(PURCHASE, unfinished);
  } else {
    sessionStorage.removeItem(PURCHASE);
  }
}
