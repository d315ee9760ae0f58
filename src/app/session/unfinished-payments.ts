import type { BillingType } from '../../contract/billing';
import { states } from './states';
import { readStored } from './stored';
import { PURCHASE } from './target-state';

/**
 * Local storage key of the `UnfinishedPayment`s. They stay when their users sign out: whoever forgets such a payment
 * pays twice.
 */
export const UNFINISHED_PAYMENTS = 'unfinishedPayments';

/**
 * A card payment for a plan that may have gone through, although the plan isn't active yet. The next user of this
 * browser could read it, so it must contain nothing of the card, no name and no amount.
 */
export interface UnfinishedPayment {
  readonly userId: number;
  readonly organizationId: number;
  readonly orderId: number;
  readonly planId: number;
  /** Id of the payment at the card payment provider, once that has accepted the card. */
  readonly intentId?: string;
  readonly discountCode?: string;
  readonly receipt?: BillingType;
}

const readAll = () => readStored<UnfinishedPayment[]>(UNFINISHED_PAYMENTS) ?? [];

/** Returns a user's unfinished payment for an organization, or for any organization if `organizationId` is absent. */
export const readUnfinishedPayment = (
  userId: number | undefined,
  organizationId?: number,
): UnfinishedPayment | undefined =>
  readAll().find(
    (payment) =>
      payment.userId === userId && (organizationId ?? payment.organizationId) === payment.organizationId,
  );

/** Replaces the user's unfinished payment for an organization. Without `payment`, only removes it. */
export function keepUnfinishedPayment(
  userId: number,
  organizationId: number,
  payment?: Omit<UnfinishedPayment, 'userId' | 'organizationId'>,
): void {
  const others = readAll().filter(
    (other) => other.userId !== userId || other.organizationId !== organizationId,
  );
  const all = payment ? [...others, { userId, organizationId, ...payment }] : others;
  if (all.length > 0) {
    localStorage.setItem(UNFINISHED_PAYMENTS, JSON.stringify(all));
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
