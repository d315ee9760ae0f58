import { DestroyRef, computed, inject, signal } from '@angular/core';

import type { InvoiceKey, ProfileField } from '../../../contract/billing';
import { Sending } from '../../core/sending';
import { RequestFailure, isRefused } from '../../session/failure-styles';
import type { UnfinishedPayment } from '../../session/unfinished-payments';
import { TextKey, Translations } from '../../startup/translations';
import { ToasterService } from '../../ui/toaster-service';
import { CardPayment, CardToken } from './card-payment';
import { inOneWindow } from './in-one-window';
import { OrderPayment } from './order-payment';
import { PaymentMemory, StartedPayment, canGoOn } from './payment-memory';
import { NewPayment, PaymentStart } from './payment-start';
import { PlanPrice } from './plan-price';
import { PlanSrv, isActivated } from './plan-srv';
import { keepPurchase, readPurchase } from './purchases';
import { stayWhilePaying } from './stay-while-paying';
import { ChosenPlan, PaidPlan, PaymentMode } from './subscription';

/**
 * Pays for the chosen plan, and only the price that is displayed. No card is charged a second time before the user has
 * agreed to that.
 */
export class PlanPayment {
  private readonly cardPayment = inject(CardPayment);
  private readonly destroyRef = inject(DestroyRef);
  private readonly orderPayment = inject(OrderPayment);
  private readonly planSrv = inject(PlanSrv);
  private readonly toasterService = inject(ToasterService);
  private readonly translations = inject(Translations);
  private readonly isPaid = signal(false);
  private readonly isMaking = signal(false);
  private readonly memory = new PaymentMemory(
    () => this.organizationId(),
    () => this.chosen(),
    () => this.price.discountCode(),
  );
  private readonly begun = this.memory.payment;
  private readonly start: PaymentStart;

  readonly price: PlanPrice;
  readonly sending = new Sending(({ error }) => {
    // The user may leave the page while the card is being charged. A failure is then reported by a toast.
    if (this.destroyRef.destroyed) {
      const inDoubt = 'INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.IN_DOUBT';
      const reason = this.begun() ? this.translations.get(inDoubt) : error;
      this.toasterService.failed(this.chosen().plan.plan_title, reason);
    }
  });
  /** Whether the form is locked, since the payment that was started with its values can still be completed. */
  readonly isLocked = computed(() => this.sending.underWay() || this.isPaid() || canGoOn(this.begun()));
  /** Whether the payment is being made. Before that, the user may still be asked for a card. */
  readonly isBeingMade = this.isMaking.asReadonly();
  /** The payment whose end isn't known yet, while nothing is being done about it. */
  readonly unfinished = computed(() => {
    const begun = this.sending.underWay() || this.isPaid() ? undefined : this.begun();
    return begun && { about: aboutPayment(begun), payment: this.memory.ids()! };
  });
  /**
   * Whether the payment was started before the page was left or reloaded. The fields are hidden then, since the
   * payment continues without them.
   */
  readonly isResumed = signal(false);
  /** Whether the payment provider has accepted the card payment. Our own service may not know about it yet. */
  readonly isAccepted = computed(() => this.begun()?.intent !== undefined);

  /**
   * `recall` is called when this page no longer shows what is true: the payment was continued elsewhere, or left. It gets
   * the payment that this page knows.
   */
  constructor(
    private readonly cluster: () => string,
    private readonly organizationId: () => number,
    private readonly chosen: () => ChosenPlan,
    private readonly recall: (payment?: UnfinishedPayment) => void,
  ) {
    this.price = new PlanPrice(organizationId, chosen);
    this.start = new PaymentStart(cluster, organizationId, chosen, this.price, this.memory);
    stayWhilePaying(() => this.begun() !== undefined, this.isPaid);
  }

  /** Orders the chosen plan, or resumes a payment that was started before. */
  async open(): Promise<void> {
    if (!this.memory.recall()) {
      this.recall();
      return;
    }
    const begun = this.begun();
    this.isResumed.set(canGoOn(begun));
    this.price.mode.set(begun ? 'normal' : readPurchase(this.organizationId()).mode);
    // Once the card is charged, the payment is completed without a price.
    if (!begun?.intent || begun.charge) {
      await this.price.ask(begun);
    }
  }

  /** Lets the user go on without the unfinished payment, whose number stays with them. */
  leaveBehind(): void {
    this.memory.leave();
    this.recall();
  }

  choose(mode: PaymentMode): void {
    this.price.mode.set(mode);
    keepPurchase(this.organizationId(), { mode });
  }

  /**
   * Returns the paid plan. `undefined` if the user has cancelled, or if the payment has failed: `sending` then contains
   * the reason.
   */
  async pay(
    details: readonly ProfileField<InvoiceKey>[],
    createPaymentMethod: () => Promise<CardToken>,
  ): Promise<PaidPlan | undefined> {
    if (this.isPaid() || this.price.isNew()) {
      return undefined;
    }
    let paid: PaidPlan | undefined;
    let isCurrent = true;
    const isHere = await this.sending.run((abortSignal) => {
      const act = async () => {
        isCurrent = await this.isCurrent();
        if (isCurrent) {
          const begun = this.begun();
          const next = canGoOn(begun)
            ? { payment: begun }
            : await this.start.prepare(details, createPaymentMethod, abortSignal);
          paid = next && (await this.finish(next, abortSignal));
        }
      };
      const busy = this.failure('INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.OTHER_WINDOW');
      return inOneWindow(`payment for ${this.organizationId()}`, act, busy);
    });
    if (isHere && !isCurrent) {
      this.recall(this.memory.ids());
    }
    return isHere ? paid : undefined;
  }

  /**
   * Whether the payment under way is still the displayed one, or none. Other windows may have started or continued one,
   * and the plan may have been activated from elsewhere.
   */
  private async isCurrent(): Promise<boolean> {
    if (!this.memory.isCurrent()) {
      return false;
    }
    const begun = this.begun();
    const offered = begun && (await this.planSrv.requestPlans(this.cluster(), this.organizationId()));
    return !offered || !isActivated(await offered.findOwned(), this.chosen().plan.id, begun.before);
  }

  private async finish({ payment, method }: NewPayment, abortSignal: AbortSignal): Promise<PaidPlan> {
    const { plan } = this.chosen();
    const goOn = (news: Partial<StartedPayment> = {}) => {
      payment = { ...payment, ...news };
      this.memory.keep(payment);
    };
    this.isMaking.set(true);
    try {
      // Remember the payment before the card is charged: the page may be closed during the request.
      goOn();
      if (method) {
        const { plan_cost_currency: currency } = plan;
        goOn(await this.orderPayment.charge(payment, method, currency, this.organizationId()));
      }
      if (payment.secret && !payment.intent) {
        if (abortSignal.aborted) {
          throw this.failure('NOTIFICATIONS.ON_ERROR');
        }
        goOn({ intent: await this.cardPayment.handleCardAction(payment.secret) });
      }
      // The card may have been charged: go on even if the user leaves the page.
      const receipt = await this.orderPayment.activate(
        payment,
        this.organizationId(),
        this.price.discountCode(),
      );
      this.isPaid.set(true);
      const paid = { mode: this.price.mode() ?? 'normal', charge: payment.charge, receipt };
      this.memory.complete(payment);
      keepPurchase(this.organizationId(), { bought: { plan, paid }, price: undefined });
      if (this.destroyRef.destroyed) {
        const subscribed = this.translations.get('INSIDE_PAGE.ORGANIZATIONS.CONFIRMATION_PANEL.SUBSCRIBED');
        this.toasterService.success(`${subscribed} ${plan.plan_title}`);
      }
      return paid;
    } catch (failure) {
      if (isRefused(failure)) {
        if (await this.isOver(payment)) {
          this.memory.takeBack(payment);
        } else {
          goOn({ isRefused: true });
        }
      }
      throw failure;
    } finally {
      this.isMaking.set(false);
    }
  }

  /** Whether no card was or will be charged for a refused payment. */
  private async isOver({ intent }: StartedPayment): Promise<boolean> {
    return !intent || this.cardPayment.isDeclined(intent).catch(() => false);
  }

  private failure(key: TextKey): RequestFailure {
    return { error: this.translations.get(key) };
  }
}

function aboutPayment(begun: StartedPayment): TextKey {
  if (begun.intent) {
    return begun.isRefused
      ? 'INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.REFUSED'
      : 'INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.ACCEPTED';
  }
  return canGoOn(begun)
    ? 'INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.IN_DOUBT'
    : 'INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.ORDER_IN_DOUBT';
}
