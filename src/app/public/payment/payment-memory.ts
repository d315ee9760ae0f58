import { inject, signal } from '@angular/core';

import type { BillingType, Charge, PlanOrder } from '../../../contract/billing';
import { Auth } from '../../session/auth';
import {
  UnfinishedPayment,
  completeUnfinishedPayment,
  forgetUnfinishedPayment,
  keepUnfinishedPayment,
  leaveUnfinishedPayments,
  readUnfinishedPayment,
  readUnfinishedPayments,
} from '../../session/unfinished-payments';
import type { CardIntent } from './card-payment';
import type { OrderedPrice } from './plan-price';
import { keepPurchase, readPurchase } from './purchases';
import type { ChosenPlan } from './subscription';

/** A payment that was started and not refused. Its card may have been charged already. */
export interface StartedPayment {
  readonly order: PlanOrder;
  /** Ids of the plans that the organization had already. */
  readonly before?: readonly number[];
  /** Price that the user has confirmed. Only the window that has charged the card knows it. */
  readonly charge?: Charge;
  /** Secret of a payment that the cardholder still has to confirm. It is forgotten when the page closes. */
  readonly secret?: string;
  /** The payment that the provider has accepted. Our own service may not know about it yet. */
  readonly intent?: CardIntent;
  /** Id of the stored card for a trial. Nothing is charged for that, so it is forgotten when the page closes. */
  readonly savedCard?: number;
  readonly receipt?: BillingType;
  /** The attempt before this one, if its end is still unknown. It counts again if this one is refused. */
  readonly earlier?: StartedPayment;
}

/** Whether the payment can be completed without charging a card again. */
export const canGoOn = (payment?: StartedPayment): payment is StartedPayment =>
  (payment?.intent ?? payment?.secret ?? payment?.savedCard) !== undefined;

/** The payment under way for an organization, as this page displays it. */
export class PaymentMemory {
  private readonly user = inject(Auth).user;
  private readonly payerId = this.user()!.id;
  private readonly displayed = signal<StartedPayment | undefined>(undefined);

  readonly payment = this.displayed.asReadonly();

  constructor(
    private readonly organizationId: () => number,
    private readonly chosen: () => ChosenPlan,
    private readonly discountCode: () => string | undefined,
  ) {}

  /** Reads the payment that the user has started, in whatever window. Returns false if it is for another plan. */
  recall(): boolean {
    const shared = this.readShared();
    if (shared && shared.planId !== this.chosen().plan.id) {
      return false;
    }
    const { price } = readPurchase(this.organizationId());
    const isKnown = price?.order.order_id === shared?.orderId;
    this.displayed.set(
      shared && {
        order: { order_id: shared.orderId, expiry_date: '' },
        ...(isKnown && price),
        before: shared.before,
        intent: shared.intentId ? { id: shared.intentId } : undefined,
        receipt: shared.receipt,
      },
    );
    return true;
  }

  /** Whether no other window has started, continued or completed a payment meanwhile. */
  isCurrent(): boolean {
    const shared = this.readShared();
    const displayed = this.displayed();
    // Other windows know nothing of a payment with a stored card, but maybe of an attempt before it.
    const own = displayed?.savedCard === undefined ? displayed : displayed.earlier;
    return shared?.orderId === own?.order.order_id && (!shared?.intentId || own?.intent !== undefined);
  }

  /**
   * Whether an earlier payment for the organization may have charged a card. The one that the user has already agreed to
   * replace doesn't count.
   */
  hasDoubt(): boolean {
    return readUnfinishedPayments(this.payerId).some(
      ({ organizationId, orderId }) =>
        organizationId === this.organizationId() && orderId !== this.chosen().insteadOf,
    );
  }

  /**
   * Stores the payment: its ids for all windows, the price for this one. If the user has signed out meanwhile, it is
   * remembered for them, but not shown to the next user.
   */
  keep(payment: StartedPayment): void {
    const { order, charge, savedCard } = payment;
    if (savedCard === undefined) {
      keepUnfinishedPayment(this.idsOf(payment));
    }
    this.display(payment, charge && { order, charge });
  }

  /** Call this when the plan is active. */
  complete(payment: StartedPayment): void {
    completeUnfinishedPayment(this.idsOf(payment));
    this.display();
  }

  /** Call this when the payment was refused for good. The end of the attempt before it may still be unknown. */
  takeBack(payment: StartedPayment): void {
    if (payment.earlier) {
      this.keep(payment.earlier);
    } else {
      forgetUnfinishedPayment(this.idsOf(payment));
      this.display();
    }
  }

  /** The user goes on without the displayed payment, but can still find its number. */
  leave(): void {
    leaveUnfinishedPayments({ userId: this.payerId, organizationId: this.organizationId() });
    this.display();
  }

  /** The displayed payment, even if no other window knows about it. */
  ids(): UnfinishedPayment | undefined {
    const payment = this.displayed();
    return payment && this.idsOf(payment);
  }

  private idsOf({ order, before, intent, receipt }: StartedPayment): UnfinishedPayment {
    return {
      userId: this.payerId,
      organizationId: this.organizationId(),
      orderId: order.order_id,
      planId: this.chosen().plan.id,
      before,
      intentId: intent?.id,
      discountCode: this.discountCode(),
      receipt,
    };
  }

  private display(payment?: StartedPayment, price?: OrderedPrice): void {
    if (this.user()?.id === this.payerId) {
      this.displayed.set(payment);
      keepPurchase(this.organizationId(), { price });
    }
  }

  private readShared(): UnfinishedPayment | undefined {
    const payment = readUnfinishedPayment(this.payerId, this.organizationId());
    return payment?.orderId === this.chosen().insteadOf ? undefined : payment;
  }
}
