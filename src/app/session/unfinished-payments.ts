import { signal } from '@angular/core';

import type { BillingType, PlanOrder } from '../../contract/billing';
import { states } from './states';
import { readStored } from './stored';
import { PURCHASE } from './target-state';

/**
 * Local storage key of the `UnfinishedPayment`s. They stay when their users sign out: whoever forgets such a payment
 * pays twice.
 */
export const UNFINISHED_PAYMENTS = 'unfinishedPayments';

/**
 * Ids of the plans of which an organization has one: those that the service marks, and those that fit its quotas. Either is
 * absent if nobody can tell. Both may name different plans, so compare each only with itself.
 */
export interface OwnedPlans {
  readonly marked?: readonly number[];
  readonly fitting?: readonly number[];
}

/**
 * A card payment for a plan that may have gone through, although the plan isn't active yet. It is stored before the card
 * is charged, until its end is known. All windows share it: each reads it again before it orders or charges. The next
 * user of this browser could read it, too, so it must contain nothing of the card, no name and no amount.
 */
export interface UnfinishedPayment {
  readonly userId: number;
  readonly organizationId: number;
  readonly orderId: PlanOrder['order_id'];
  /** Time in milliseconds. Each attempt to pay for an order may charge a card, so each is remembered for itself. */
  readonly begunAt: number;
  readonly planId: number;
  /** Plans that the organization had already. Only if it gets another one, that tells that the payment has arrived. */
  readonly before?: OwnedPlans;
  /** Id of the payment at the card payment provider, once that has charged the card. */
  readonly intentId?: string;
  /**
   * Whether the service has refused to activate the plan with that payment. Then nobody knows whether the payment holds:
   * the card may have been declined later.
   */
  readonly isRefused?: boolean;
  readonly discountCode?: string;
  readonly receipt?: BillingType;
  /** Whether the user has gone on without it. It only stays so that they can find its number. */
  readonly isLeft?: boolean;
}

type PaymentKey = Pick<UnfinishedPayment, 'userId' | 'orderId' | 'begunAt'>;
type Payer = Pick<UnfinishedPayment, 'userId' | 'organizationId'>;

const ids = ['userId', 'organizationId', 'orderId', 'planId'] as const;

/** Number of changes to the stored payments. Views that show payments read them again when it changes. */
const changes = signal(0);

/** Returns all unfinished payments of a user, latest first. */
export const readUnfinishedPayments = (userId: number | undefined): UnfinishedPayment[] =>
  readAll().filter((payment) => payment.userId === userId);

/**
 * Returns the payment that a user should complete: the latest one for an organization, or for any organization if
 * `organizationId` is absent.
 */
export const readUnfinishedPayment = (
  userId: number | undefined,
  organizationId?: number,
): UnfinishedPayment | undefined =>
  readUnfinishedPayments(userId).find(
    (payment) => !payment.isLeft && (organizationId ?? payment.organizationId) === payment.organizationId,
  );

/**
 * Adds or replaces a payment. Earlier ones for the same organization stay unfinished: they can still be completed if
 * this one is refused.
 */
export function keepUnfinishedPayment(payment: UnfinishedPayment): void {
  keepAll([payment, ...readAll().filter((other) => !isSame(other, payment))]);
}

/** Call this when the user goes on without what they have started to pay for an organization. */
export function leaveUnfinishedPayments({ userId, organizationId }: Payer): void {
  const isLeft = (payment: Payer) => payment.userId === userId && payment.organizationId === organizationId;
  keepAll(readAll().map((payment) => (isLeft(payment) ? { ...payment, isLeft: true } : payment)));
}

/** Call this when the plan is active. The user goes on without earlier payments for the same organization. */
export function completeUnfinishedPayment(payment: PaymentKey & Payer): void {
  forgetUnfinishedPayment(payment);
  leaveUnfinishedPayments(payment);
}

export function forgetUnfinishedPayment(payment: PaymentKey): void {
  keepAll(readAll().filter((other) => !isSame(other, payment)));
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

const isSame = (one: PaymentKey, other: PaymentKey): boolean =>
  one.userId === other.userId && one.orderId === other.orderId && one.begunAt === other.begunAt;

function readAll(): UnfinishedPayment[] {
  changes();
  const payments = readStored<UnfinishedPayment[]>(UNFINISHED_PAYMENTS, []) ?? [];
  // Former releases didn't store when a payment was begun, nor from where they knew the plans before it.
  return payments
    .filter((payment) => ids.every((id) => id in Object(payment)))
    .map((payment) => ({
      ...payment,
      begunAt: payment.begunAt ?? 0,
      before: Array.isArray(payment.before) ? undefined : payment.before,
    }));
}

function keepAll(payments: readonly UnfinishedPayment[]): void {
  if (payments.length > 0) {
    localStorage.setItem(UNFINISHED_PAYMENTS, JSON.stringify(payments));
  } else {
    localStorage.removeItem(UNFINISHED_PAYMENTS);
  }
  changes.update((count) => count + 1);
}
