import { isLike, readStored } from '../../session/stored';
import { AFTER_PURCHASE, PURCHASE } from '../../session/target-state';
import type { InvoiceValues } from './invoice-form';
import type { OrderedPrice } from './plan-price';
import type { BoughtPlan, ChosenPlan, PaymentMode } from './subscription';

/**
 * Progress of buying a plan for an organization. It is kept when the user leaves the step or the page, and when the
 * session expires, so that they find their input again and pay only once.
 */
export interface Purchase {
  /** URL that continues the purchase after a login. Absent if the user has left the purchase. */
  readonly address?: string;
  /**
   * Selection in the list of plans: id of the plan, discount code, and whether that was accepted. `seen` are the ids of the
   * plans that the list has shown as active.
   */
  readonly ticked?: {
    readonly plan: number;
    readonly code: string;
    readonly isAccepted?: boolean;
    readonly seen?: readonly number[];
  };
  /** The plan to pay for. */
  readonly chosen?: ChosenPlan;
  readonly invoice?: InvoiceValues;
  readonly mode?: PaymentMode;
  /** Price of the payment that this window has started. The next user of the computer must not find it elsewhere. */
  readonly price?: OrderedPrice;
  readonly bought?: BoughtPlan;
}

/** Fields that former versions of the client may have stored in another form. */
const samples: Readonly<Record<string, unknown>> = {
  address: '',
  ticked: { code: '' },
  chosen: { plan: {} },
  price: { order: {}, charge: {} },
  bought: { plan: {} },
};

/** Stands for the id of an organization that is still to be created. */
export const NEW_ORGANIZATION = 0;

/** Key in session storage of all purchases, by organization id. */
const PURCHASES = 'purchases';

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
    ticked: ticked && { ...ticked, code: '', isAccepted: false },
    chosen: chosen && { ...chosen, discount: undefined },
  });
}

/** Call this when the user leaves a purchase. The next login then doesn't continue it. */
export function leavePurchases(): void {
  const unfinished = Object.entries(readAll())
    .filter(([, { bought }]) => !bought)
    .map(([id, purchase]) => [id, { ...purchase, address: undefined }]);
  keepAll(Object.fromEntries(unfinished));
  sessionStorage.removeItem(AFTER_PURCHASE);
}

function keepAll(purchases: Record<number, Purchase>): void {
  sessionStorage.setItem(PURCHASES, JSON.stringify(purchases));
  const unfinished = Object.values(purchases).find(({ address }) => address)?.address;
  if (unfinished) {
    sessionStorage.setItem(PURCHASE, unfinished);
  } else {
    sessionStorage.removeItem(PURCHASE);
  }
}
