import type {
  Charge,
  DiscountCheck,
  DiscountReply,
  Plan,
  PlanOrder,
  PlanReceipt,
} from '../../../contract/billing';

export const isFree = ({ plan_cost }: Plan): boolean => plan_cost !== '' && Number(plan_cost) === 0;

/** Ids of the plans that the organization has. */
export const activeIds = (plans: readonly Plan[]): number[] =>
  plans.filter(({ is_active }) => is_active).map(({ id }) => id);

/** The paid plan that the organization has, if any. */
export const paidPlanIn = (plans: readonly Plan[] = []): Plan | undefined =>
  plans.find((plan) => plan.is_active && !isFree(plan));

/**
 * Whether an organization has a paid plan that the user may not know about: the chosen one, or one they haven't seen. If
 * several are marked, it has one of them, and nobody can tell which.
 */
export function hasUnexpectedPlan(plans: readonly Plan[], { plan, seen = [] }: ChosenPlan): boolean {
  const paid = activeIds(plans.filter((one) => !isFree(one)));
  return paid.includes(plan.id) || (paid.length > 0 && !paid.some((id) => seen.includes(id)));
}

export const isYearly = ({ plan_duration }: Plan): boolean => plan_duration.toUpperCase() === 'YEARLY';

/** A discount code that the service has accepted for a plan. */
export interface Discount extends DiscountReply {
  readonly discountCode: string;
}

export const discountCheck = (
  discount_code: string,
  { id, plan_cost }: Plan,
  organization_id: number,
): DiscountCheck => ({
  discount_code,
  product_ref_id: id,
  product_type: 'PLAN',
  product_price: plan_cost,
  organization_id,
});

export interface ChosenPlan {
  readonly plan: Plan;
  readonly discount?: Pick<Discount, 'discountCode'>;
  /** Ids of the plans that the user has seen marked as active before choosing `plan`. */
  readonly seen?: readonly number[];
  /** Order whose payment is unfinished, but the user has decided to pay for `plan` instead. */
  readonly insteadOf?: PlanOrder['order_id'];
  /** Paid plan that the organization keeps, since `plan` is free and doesn't replace it. */
  readonly kept?: Plan;
}

/**
 * `normal` charges the card that the user types into the payment form. `trial` (a trial period) and `free` (a plan that
 * costs nothing with its discount) charge nothing yet, but require a saved card.
 */
export type PaymentMode = 'normal' | 'trial' | 'free';

/** Details of the payment for a plan. */
export interface PaidPlan {
  readonly mode: PaymentMode;
  /** Absent if another window has started the payment, since only that one knows its price. */
  readonly charge?: Charge;
  readonly receipt: PlanReceipt;
}

export interface BoughtPlan {
  readonly plan: Plan;
  /** Details of the payment, absent if the plan costs nothing even without a discount. */
  readonly paid?: PaidPlan;
  /** Paid plan that stays active instead of the free `plan`. */
  readonly kept?: Plan;
}
