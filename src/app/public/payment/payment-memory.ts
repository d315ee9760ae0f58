import { inject, signal } from '@angular/core';

import type { BillingType, Charge, PlanOrder } from '../../../contract/billing';
import { Auth } from '../../session/auth';
import {
  OwnedPlans,
  UnfinishedPayment,
  completeUnfinishedPayment,
  forgetUnfinishedPayment,
  keepUnfinishedPayment,
  leaveUnfinishedPayments,
  readUnfinishedPayment,
  readUnfinishedPayments,
} from '../../session/unfinished-payments';
import type { CardIntent } from './card-payment';
import { keepPurchase, readPurchase } from './purchases';
import type { ChosenPlan } from './subscription';

/** A payment that was started and not refused. Its card may have been charged already. */
export interface StartedPayment {
  readonly order: PlanOrder;
  readonly begunAt: number;
  /** The plans that the organization had already. */
  readonly before?: OwnedPlans;
  /** Price that the user has confirmed. Only the window that has charged the card knows it. */
  readonly charge?: Charge;
  /** Secret of a payment that the cardholder still has to confirm. It is forgotten when the page closes. */
  readonly secret?: string;
  /** The payment that the provider has accepted. Our own service may not know about it yet. */
  readonly intent?: CardIntent;
  /** Whether the service has refused to activate the plan with `intent`. */
  readonly isRefused?: boolean;
  /** Id of the stored card for a trial. Nothing is charged for that, so it is forgotten when the page closes. */
  readonly savedCard?: number;
  readonly receipt?: BillingType;
}

/** Whether the payment can be completed without charging a card again. */
export const canGoOn = (payment?: StartedPayment): payment is StartedPayment =>
  (payment?.intent ?? payment?.secret ?? payment?.savedCard) !== undefined;

/** The payment under way for an organization, as this page displays it. */
export class PaymentMemory {
  private readonly payerId = inject(Auth).user()!.id;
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
    this.displayed.set(
      shared && {
        order: { order_id: shared.orderId, expiry_date: '' },
        ...(price?.order.order_id === shared.orderId && price),
        begunAt: shared.begunAt,
        before: shared.before,
        intent: shared.intentId ? { id: shared.intentId } : undefined,
        isRefused: shared.isRefused,
        receipt: shared.receipt,
      },
    );
    return true;
  }

  /** Whether no other window has started, continued or completed a payment meanwhile. */
  isCurrent(): boolean {
    const shared = this.readShared();
    const own = this.displayed();
    if (own?.savedCard !== undefined) {
      // Other windows don't know this payment, but maybe one that was started before it.
      return !shared || shared.begunAt < own.begunAt;
    }
    return shared?.begunAt === own?.begunAt && (!shared?.intentId || own?.intent !== undefined);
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

  /** Stores the payment: its ids for all windows, the price for this one. */
  keep(payment: StartedPayment): void {
    const { order, charge, savedCard } = payment;
    if (savedCard === undefined) {
      keepUnfinishedPayment(this.idsOf(payment));
    }
    this.displayed.set(payment);
    keepPurchase(this.organizationId(), { price: charge && { order, charge } });
  }

  /** Call this when the plan is active. */
  complete(payment: StartedPayment): void {
    completeUnfinishedPayment(this.idsOf(payment));
    this.displayed.set(undefined);
  }

  /** Call this when the payment was refused for good. The end of an attempt before it may still be unknown. */
  takeBack(payment: StartedPayment): void {
    forgetUnfinishedPayment(this.idsOf(payment));
    this.recall();
  }

  /** The user goes on without the displayed payment, but can still find its number. */
  leave(): void {
    leaveUnfinishedPayments({ userId: this.payerId, organizationId: this.organizationId() });
    this.displayed.set(undefined);
  }

  /** The displayed payment, even if no other window knows about it. */
  ids(): UnfinishedPayment | undefined {
    const payment = this.displayed();
    return payment && this.idsOf(payment);
  }

  private idsOf({ order, begunAt, before, intent, isRefused, receipt }: StartedPayment): UnfinishedPayment {
    return {
      userId: this.payerId,
      organizationId: this.organizationId(),
      orderId: order.order_id,
      begunAt,
      planId: this.chosen().plan.id,
      before,
      intentId: intent?.id,
      isRefused,
      discountCode: this.discountCode(),
      receipt,
    };
  }

  private readShared(): UnfinishedPayment | undefined {
    const payment = readUnfinishedPayment(this.payerId, this.organizationId());
    return payment?.orderId === this.chosen().insteadOf ? undefined : payment;
  }
}
