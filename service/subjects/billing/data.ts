import { createHmac, randomBytes } from 'node:crypto';

import type { PlanReceipt } from '../../../src/contract/billing';
import { Rows } from '../../data/rows';

/** Of a plan, for an organization. */
export interface StoredPlanOrder {
  readonly id: number;
  readonly organizationId: number;
  readonly planId: number;
  /** The one that its price was told with last. */
  readonly discountCode?: string;
  readonly payment?: {
    /** Id of the intent, or of the stored card. */
    readonly by: string;
    readonly receipt: PlanReceipt;
  };
}

/** A card that is charged for an order. */
export interface StoredIntent {
  readonly id: string;
  readonly orderId: number;
  /** Id that the provider gave to the card as it was typed. */
  readonly method: string;
}

export interface StoredCard {
  readonly id: number;
  /** An organization or a person. Absent: everybody has it, so that it can be tried out with a new organization. */
  readonly holder?: string;
  readonly mark: string;
}

export const planOrders = new Rows<StoredPlanOrder>(() => []);

export const intents = new Rows<StoredIntent>(() => []);

/** Nobody knows it, and it is gone with the process: no card can be found out by trying all numbers. */
const KEY = randomBytes(32);

/** All that is kept of a card number: the same one is known again. */
export const markOf = (number: string): string =>
  createHmac('sha256', KEY).update(number).digest('base64url');

export const cards = new Rows<StoredCard>(() => [{ id: 1, mark: markOf('5555555555554444') }]);
