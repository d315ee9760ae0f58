import type { BillingType } from '../../contract/billing';
import { states } from './states';
import { isLike, readStored } from './stored';
import { PURCHASE } from './target-state';

/**
 * Local storage key of the `UnfinishedPayment`s. They stay when their users sign out: whoever forgets such a payment
 * pays twice.
 */
export const UNFINISHED_PAYMENTS = 'unfinishedPayments';

/**
 * A card payment for a plan that may have gone through, although the plan isn't active yet. All windows share it: each
 * reads it again before it orders or charges. The next user of this browser could read it, too, so it must contain
 * nothing of the card, no name and no amount.
 */
export interface UnfinishedPayment {
  readonly userId: number;
  readonly organizationId: number;
  readonly orderId: number;
  readonly planId: number;
  /** Id of the payment at the card payment provider, once that has charged the card. */
  readonly intentId?: string;
  readonly discountCode?: string;
  readonly receipt?: BillingType;
}

const readAll = () =>
  (readStored<UnfinishedPayment[]>(UNFINISHED_PAYMENTS, []) ?? []).filter((payment) =>
    isLike(payment, { userId: 0, organizationId: 0, orderId: 0, planId: 0 }),
  );

/** Returns a user's unfinished payment for an organization, or for any organization if `organizationId` is absent. */
export const readUnfinishedPayment = (
  userId: number | undefined,
  organizationId?: number,
): UnfinishedPayment | undefined =>
  readAll().find(
    (payment) =>
      payment.userId === userId && (organizationId ?? payment.organizationId) === payment.organizationId,
  );

/** Replaces the user's unfinished payment for an organization. */
export function keepUnfinishedPayment(payment: UnfinishedPayment): void {
  forgetUnfinishedPayment(payment);
  localStorage.setItem(UNFINISHED_PAYMENTS, JSON.stringify([...readAll(), payment]));
}

export function forgetUnfinishedPayment({
  userId,
  organizationId,
}: Pick<UnfinishedPayment, 'userId' | 'organizationId'>): void {
  const others = readAll().filter(
    (other) => other.userId !== userId || other.organizationId !== organizationId,
  );
  if (others.length > 0) {
    localStorage.setItem(UNFINISHED_PAYMENTS, JSON.stringify(others));
  } else {
    localStorage.removeItem(UNFINISHED_PAYMENTS);
  }
}

/**
 * Returns the URL of the purchase that a user continues after signing in, if any. An unfinished payment comes before
 * what else this window was used for.
 */
export function purchaseToContinue(userId: number | undefined): string | undefined {
  const address = sessionStorage.getItem(PURCHASE) ?? undefined;
  const payment = readUnfinishedPayment(userId);
  const org = new URLSearchParams(address?.split('?')[1]).get('org');
  return !payment || org === String(payment.organizationId)
    ? address
    : `/${states.createOrganization}?cluster=pallido&org=${payment.organizationId}`;
}
