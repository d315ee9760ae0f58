import type { Charge, DiscountReply, Plan, PlanReceipt } from '../../../contract/billing';

export const isFree = ({ plan_cost }: Plan): boolean => plan_cost !== '' && Number(plan_cost) === 0;

export const isYearly = ({ plan_duration }: Plan): boolean => plan_duration.toUpperCase() === 'YEARLY';

/** A discount code that the service has accepted for a plan. */
export interface Discount extends DiscountReply {
  readonly discountCode: string;
}

export interface ChosenPlan {
  readonly plan: Plan;
  readonly discount?: Discount;
  /**
   * Ids of the plans that the organization already had when the user chose `plan`. The list of plans showed them as
   * active.
   */
  readonly active?: readonly number[];
}

/**
 * `normal` charges the card now, `trial` starts a trial period, and `free` is a plan that costs nothing with its
 * discount. The last two require a saved card as well.
 */
export type PaymentMode = 'normal' | 'trial' | 'free';

/** Details of the payment for a plan. */
export interface PaidPlan {
  readonly mode: PaymentMode;
  readonly charge: Charge;
  readonly receipt: PlanReceipt;
}

export interface BoughtPlan {
  readonly plan: Plan;
  /** Absent for a free plan. */
  readonly paid?: PaidPlan;
}
