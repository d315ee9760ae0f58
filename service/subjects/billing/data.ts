import { createHmac, randomBytes } from 'node:crypto';

import type { PlanReceipt } from '../../../src/contract/billing';
import { Rows } from '../../data/rows';

/** An organization's order of a plan. */
export interface StoredPlanOrder {
  readonly id: number;
  readonly organizationId: number;
  readonly planId: number;
  /** Discount code with which the client last requested the price. */
  readonly discountCode?: string;
  readonly payment?: {
    /** Id of the `StoredIntent` or of the stored card. */
    readonly paidWith: string;
    readonly receipt: PlanReceipt;
  };
}

/** A card payment that was started for an order. */
export interface StoredIntent {
  readonly id: string;
  readonly orderId: number;
  /** Id that the payment provider gave to the entered card. */
  readonly method: string;
}

export interface StoredCard {
  readonly id: number;
  /**
   * The organization or person that stored the card. If absent, the card counts as stored by everybody, so that it can
   * be tried out with a new organization.
   */
  readonly holder?: string;
  readonly numberHash: string;
}

export const planOrders = new Rows<StoredPlanOrder>(() => []);

export const intents = new Rows<StoredIntent>(() => []);

/** Random and never stored. Otherwise card numbers could be found out by hashing all possible ones. */
const KEY = randomBytes(32);

/** Hashes a card number. Only the hash is stored, to recognise a card that is entered again. */
export const hashOf = (number: string): string =>
  createHmac('sha256', KEY).update(number).digest('base64url');

export const cards = new Rows<StoredCard>(() => [{ id: 1, numberHash: hashOf('5555555555554444') }]);
