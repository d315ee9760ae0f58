import {
  UNFINISHED_PAYMENTS,
  UnfinishedPayment,
  paymentChanges,
  readAllPayments,
} from '../../session/unfinished-payments';

type PaymentKey = Pick<UnfinishedPayment, 'userId' | 'orderId' | 'begunAt'>;
type Payer = Pick<UnfinishedPayment, 'userId' | 'organizationId'>;

/**
 * Adds or replaces a payment. Earlier ones for the same organization stay unfinished: they can still be completed if
 * this one is refused.
 */
export function keepUnfinishedPayment(payment: UnfinishedPayment): void {
  keepAll([payment, ...readAllPayments().filter((other) => !isSame(other, payment))]);
}

/** Call this when the user goes on without what they have started to pay for an organization. */
export function leaveUnfinishedPayments({ userId, organizationId }: Payer): void {
  const isLeft = (payment: Payer) => payment.userId === userId && payment.organizationId === organizationId;
  keepAll(readAllPayments().map((payment) => (isLeft(payment) ? { ...payment, isLeft: true } : payment)));
}

/** Call this when the plan is active. The user goes on without earlier payments for the same organization. */
export function completeUnfinishedPayment(payment: PaymentKey & Payer): void {
  forgetUnfinishedPayment(payment);
  leaveUnfinishedPayments(payment);
}

export function forgetUnfinishedPayment(payment: PaymentKey): void {
  keepAll(readAllPayments().filter((other) => !isSame(other, payment)));
}

const isSame = (one: PaymentKey, other: PaymentKey): boolean =>
  one.userId === other.userId && one.orderId === other.orderId && one.begunAt === other.begunAt;

function keepAll(payments: readonly UnfinishedPayment[]): void {
  if (payments.length > 0) {
    localStorage.setItem(UNFINISHED_PAYMENTS, JSON.stringify(payments));
  } else {
    localStorage.removeItem(UNFINISHED_PAYMENTS);
  }
  paymentChanges.update((count) => count + 1);
}
