import type { BillingType, Plan } from '../../../contract/billing';
import { keepUnfinishedPayment, readUnfinishedPayment } from '../../session/unfinished-payments';
import type { CardIntent, CardToken } from './card-payment';
import type { OrderedPrice } from './plan-price';
import { blankPlan } from './plan-srv';
import { keepPurchase, readPurchase } from './purchases';
import { ChosenPlan, PaymentMode, activeIds } from './subscription';

/** What the service accepts as payment for a plan. */
export type AcceptedPayment = { readonly intent: CardIntent } | { readonly savedCard: number };

/**
 * A payment that was started and not refused. The card may have been charged already, so the next attempt continues it
 * with the same data.
 */
export interface StartedPayment {
  readonly chosen: ChosenPlan;
  readonly mode: PaymentMode;
  readonly price: Pick<OrderedPrice, 'order'> & Partial<OrderedPrice>;
  readonly receipt?: BillingType;
  /**
   * Absent if only the order is known, since the window with the card data was closed. The user then enters a card
   * again. The service accepts only one payment for each order.
   */
  readonly means?: AcceptedPayment | { readonly method: CardToken };
  /** Whether an earlier payment for the same order may have gone through, even if this one is refused. */
  readonly isRepeated?: boolean;
}

/**
 * Remembers a card payment, even after its window is closed or its user has signed out. Without `begun`, forgets it.
 * Trials aren't remembered, since nothing is charged for them.
 */
export function rememberPayment(userId: number, organizationId: number, begun?: StartedPayment): void {
  const payment = begun?.mode === 'normal' && {
    orderId: begun.price.order.order_id,
    planId: begun.chosen.plan.id,
    intentId: begun.means && 'intent' in begun.means ? begun.means.intent.id : undefined,
    discountCode: begun.chosen.discount?.discountCode,
    receipt: begun.receipt,
  };
  keepUnfinishedPayment(userId, organizationId, payment || undefined);
}

/**
 * Returns the payment that a user has started for an organization in another window or an earlier session, if this
 * window doesn't know it yet. `plans` are the plans on offer.
 */
export function recallPayment(
  userId: number | undefined,
  organizationId: number,
  plans: readonly Plan[],
): StartedPayment | undefined {
  const payment = readUnfinishedPayment(userId, organizationId);
  if (!payment || readPurchase(organizationId).begun) {
    return undefined;
  }
  const { orderId, planId, intentId, discountCode, receipt } = payment;
  // A plan that is no longer on offer can still be paid for. Its details are unknown then.
  const plan = plans.find(({ id }) => id === planId) ?? {
    ...blankPlan,
    id: planId,
    plan_short_name: '',
    plan_cost_currency: '',
  };
  const begun: StartedPayment = {
    chosen: { plan, active: activeIds(plans), discount: discountCode ? { discountCode } : undefined },
    mode: 'normal',
    price: { order: { order_id: orderId, expiry_date: '' } },
    receipt,
    means: intentId ? { intent: { id: intentId } } : undefined,
    isRepeated: true,
  };
  keepPurchase(organizationId, { begun });
  return begun;
}
