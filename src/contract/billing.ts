/** A subscription that an organization can choose. Sizes are in bytes. */
export interface Plan {
  id: number;
  /** A word in front of the title. */
  type: string;
  plan_title: string;
  /** "FREE" is the basic one. */
  plan_short_name: string;
  /** Markup of a small picture. */
  plan_icon: string;
  /** "0" costs nothing, an empty text has no price yet. */
  plan_cost: string;
  plan_cost_currency: string;
  /** In any case. */
  plan_duration: string;
  /** In days. */
  trial_duration: number;
  /** The organization has it now. */
  is_active: boolean;
  allowed_global_members: number;
  allowed_place_members: number;
  allowed_global_guests: number;
  allowed_global_spaces: number;
  allowed_place_spaces: number;
  /** Stands behind the size. */
  allowed_global_spaces_unit: string;
  allowed_place_spaces_unit: string;
  assistance_name: string;
  assistance_description: string;
}

export interface DiscountCheck {
  discount_code: string;
  product_ref_id: number;
  product_type: 'PLAN';
  /** As the plan tells it. */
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
  order_id: number;
  /** Until then the subscription runs, and then it is renewed. */
  expiry_date: string;
}

/** What an order costs, in units of its currency. */
export interface Charge {
  original_price: number;
  price_excl_vat: number;
  price_incl_vat: number;
  vat_rate: number;
  vat_amount: number;
  currency: string;
  /** To be paid now. */
  final_due_amount: number;
  discount_percentage: number;
  discount_amount: number;
}

export interface PlanPaymentIntentRequest {
  /** All that the payment provider has told of the card. */
  data: unknown;
  email: string;
  /** Whole cents. */
  amount: number;
  currency: string;
  org_id: number;
  order_id: number;
  product_type: 'PLAN';
}

export interface PlanPaymentIntentReply {
  result: { error?: string; requires_action?: boolean; payment_intent_client_secret?: string };
  /** The payment, once nobody has to confirm it any more. */
  intent?: { id: string };
}

export type BillingType = 'INVOICE' | 'RECEIPT';

export interface PlanPaymentRequest {
  /** In this order: `order_id`, then `stripeToken`, or `saved_cc_id` and `free_trail` "YES", then `discount_code`. */
  billing: { name: string; value: string | number }[];
  organization_id: number;
  receipt?: BillingType;
}

export interface PlanReceipt {
  invoice_id: number;
  transaction_id: string;
}

/** As it is typed: a code may begin with a zero. */
export interface CreditCard {
  cardholder_name: string;
  number: string;
  exp_month: string;
  exp_year: string;
  cvc: string;
}

/** The refusal of a card that is stored already. */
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
