import type { TextId } from './basics';

/** A subscription plan for organizations. Sizes are in bytes. */
export interface Plan {
  id: number;
  /**
   * Short name of the brand, such as "vontrel". The client capitalizes it and displays it in front of the title:
   * "Vontrel Studio".
   */
  type: string;
  plan_title: string;
  /** "FREE" for the free plan. */
  plan_short_name: string;
  /** Markup of an icon. */
  plan_icon: string;
  /** Price in `plan_cost_currency`, such as "29.90". "0" for a free plan, empty if the plan has no price yet. */
  plan_cost: string;
  plan_cost_currency: string;
  /** "MONTHLY" or "YEARLY", in upper or lower case. */
  plan_duration: string;
  /** Days. */
  trial_duration: number;
  /** Whether the organization is subscribed to this plan. */
  is_active: boolean;
  allowed_global_members: number;
  allowed_place_members: number;
  allowed_global_guests: number;
  allowed_global_spaces: number;
  allowed_place_spaces: number;
  /** Additional text after the size, which the client formats as "10 GB". Empty in all known plans. */
  allowed_global_spaces_unit: string;
  allowed_place_spaces_unit: string;
  assistance_name: string;
  assistance_description?: string;
}

export interface DiscountCheck {
  discount_code: string;
  product_ref_id: number;
  product_type: 'PLAN';
  /** Price of the plan, copied from `Plan.plan_cost`. */
  product_price: string;
  organization_id: number;
}

export interface DiscountReply {
  discounted_price: number;
  discount_amount: number;
  percentage: number;
}

export interface PlanOrderRequest {
  product_type: 'PLAN';
  product_ref_id: number;
  organization_id: number;
}

export interface PlanOrder {
  /** A number, or a text such as "ORD-1207". */
  order_id: number | TextId;
  /** Last day of the paid period. The subscription is then renewed. */
  expiry_date: string;
}

/** Price of an order, in units of its currency (not cents). */
export interface Charge {
  original_price: number;
  price_excl_vat: number;
  price_incl_vat: number;
  vat_rate: number;
  vat_amount: number;
  currency: string;
  /** Amount to pay now. */
  final_due_amount: number;
  discount_percentage: number;
  discount_amount: number;
}

export interface PlanPaymentIntentRequest {
  /** Everything that the payment provider returned for the card, unchanged. */
  data: unknown;
  email: string;
  /** Cents. */
  amount: number;
  currency: string;
  org_id: number;
  order_id: PlanOrder['order_id'];
  product_type: 'PLAN';
}

export interface PlanPaymentIntentReply {
  result: { error?: string; requires_action?: boolean; payment_intent_client_secret?: string };
  /** The payment. Present once no further confirmation by the user is required. */
  intent?: { id: TextId };
}

export type BillingType = 'INVOICE' | 'RECEIPT';

export interface PlanPaymentRequest {
  /**
   * The fields of the payment, in this order:
   * - `order_id`
   * - `stripeToken` of the card payment, or `saved_cc_id` and `free_trail` "YES" if nothing has to be paid yet
   * - `discount_code`, if the user has entered one
   */
  billing: { name: string; value: string | number }[];
  organization_id: number;
  receipt?: BillingType;
}

export interface PlanReceipt {
  invoice_id: number;
  transaction_id: string;
}

/** Card details as typed. All are strings, since a security code may start with a zero. */
export interface CreditCard {
  cardholder_name: string;
  number: string;
  exp_month: string;
  exp_year: string;
  cvc: string;
}

/** Error response for a card that is already stored. `billing` refers to that card. */
export interface KnownCard {
  error: string;
  CARD_EXIST: true;
  billing: { id: number };
}

export type InvoiceKey =
  | 'invoice_firstname'
  | 'invoice_surname'
  | 'invoice_name'
  | 'invoice_vat'
  | 'invoice_fiscal_code'
  | 'invoice_country'
  | 'invoice_city'
  | 'invoice_street'
  | 'invoice_postal_code'
  | 'invoice_country_code'
  | 'invoice_sdi'
  | 'invoice_pec'
  | 'client_type'
  | 'billing_type';

export interface ProfileField<Key extends string = string> {
  key: Key;
  value: string;
  visibility: 'PRIVATE';
}
