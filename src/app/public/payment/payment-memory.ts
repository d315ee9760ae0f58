import { inject, signal } from '@angular/core';

import type { BillingType, Charge, PlanOrder } from '../../../contract/billing';
import { Auth } from '../../session/auth';
import {
  UnfinishedPayment,
  forgetUnfinishedPayment,
  keepUnfinishedPayment,
  readUnfinishedPayment,
} from '../../session/unfinished-payments';
import type { CardIntent, CardToken } from './card-payment';
import { keepPurchase, readPurchase } from './purchases';

/** What only this window knows of a payment. The next user of the computer could read it in other places. */
export interface OwnPayment {
  readonly order: PlanOrder;
  /** Price that the user has confirmed. */
  readonly charge?: Charge;
  /** The entered card. */
  readonly method?: CardToken;
  /** Whether an earlier payment for the same order may have gone through, even if this one is refused. */
  readonly isRepeated?: boolean;
}

/**
 * A payment that was started and not refused. The card may have been charged already, so the next attempt continues it
 * with the same data.
 *
 * If neither `method` nor `intent` nor `savedCard` is known, the window with the card data was closed. The user then
 * enters a card again: the service accepts only one payment for each order.
 */
export interface StartedPayment extends OwnPayment {
  /** The payment that the provider has accepted. Our own service may not know about it yet. */
  readonly intent?: CardIntent;
  /** Id of the stored card for a trial. Nothing is charged for that, so it is forgotten when the page closes. */
  readonly savedCard?: number;
  readonly receipt?: BillingType;
}

/** Whether the next attempt needs no card from the user. */
export const isCardKnown = (payment?: StartedPayment): boolean =>
  (payment?.method ?? payment?.intent ?? payment?.savedCard) !== undefined;

/** The payment under way for an organization, as this page displays it. */
export class PaymentMemory {
  private readonly user = inject(Auth).user;
  private readonly payerId = this.user()!.id;
  private readonly displayed = signal<StartedPayment | undefined>(undefined);

  readonly payment = this.displayed.asReadonly();

  constructor(
    private readonly organizationId: () => number,
    private readonly plan: () => Pick<UnfinishedPayment, 'planId' | 'discountCode'>,
  ) {}

  /** Reads the payment that the user has started, in whatever window. Returns false if it is for another plan. */
  recall(): boolean {
    const shared = this.readShared();
    if (shared && shared.planId !== this.plan().planId) {
      return false;
    }
    const { begun } = readPurchase(this.organizationId());
    this.displayed.set(
      shared && {
        ...(begun?.order.order_id === shared.orderId
          ? begun
          : { order: { order_id: shared.orderId, expiry_date: '' }, isRepeated: true }),
        intent: shared.intentId ? { id: shared.intentId } : undefined,
        receipt: shared.receipt,
      },
    );
    return true;
  }

  /** Whether no other window has started, continued or completed a payment meanwhile. */
  isCurrent(): boolean {
    const shared = this.readShared();
    const own = this.displayed();
    const orderId = own?.savedCard === undefined ? own?.order.order_id : undefined;
    return shared?.orderId === orderId && (!shared?.intentId || own?.intent !== undefined);
  }

  /**
   * Stores the payment: its ids for all windows, the rest for this one. Without `payment`, forgets it. If the user has
   * signed out meanwhile, it is remembered for them, but not shown to the next user.
   */
  keep(payment?: StartedPayment): void {
    const isHere = this.user()?.id === this.payerId;
    if (isHere) {
      this.displayed.set(payment);
    }
    if (payment?.savedCard !== undefined) {
      return;
    }
    const ids = { userId: this.payerId, organizationId: this.organizationId() };
    if (payment) {
      const { order, intent, receipt } = payment;
      // A payment that the cardholder had to confirm can still be declined, which only its secret tells. The secret
      // isn't stored, but the same card leads to it again.
      const intentId = intent?.secret ? undefined : intent?.id;
      keepUnfinishedPayment({ ...ids, ...this.plan(), orderId: order.order_id, intentId, receipt });
    } else {
      forgetUnfinishedPayment(ids);
    }
    if (isHere) {
      const { order, charge, method, isRepeated } = payment ?? {};
      keepPurchase(ids.organizationId, { begun: order && { order, charge, method, isRepeated } });
    }
  }

  private readShared(): UnfinishedPayment | undefined {
    return readUnfinishedPayment(this.payerId, this.organizationId());
  }
}
