import type { Charge, DiscountReply, Plan, PlanReceipt } from '../../../contract/billing';

export const isFree = ({ plan_cost }: Plan): boolean => plan_cost !== '' && Number(plan_cost) === 0;

export const isYearly = ({ plan_duration }: Plan): boolean => plan_duration.toUpperCase() === 'YEARLY';

/** A code that the service has accepted for one plan. */
export interface Discount extends DiscountReply {
  readonly discountCode: string;
}

export interface ChosenPlan {
  readonly plan: Plan;
  readonly discount?: Discount;
  /** Ids of the plans that the organization had when this one was chosen, as its user has seen. */
  readonly active?: readonly number[];
}

/** Paid by card now, tried first, or free with a discount: the last two need a card all the same. */
export type PaymentMode = 'normal' | 'trial' | 'free';

/** How a plan was paid. */
export interface PaidPlan {
  readonly mode: PaymentMode;
  readonly charge: Charge;
  readonly receipt: PlanReceipt;
}

export interface BoughtPlan {
  readonly plan: Plan;
  /** How it was paid. A free plan has nothing to pay. */
  readonly paid?: PaidPlan;
}
