import { DestroyRef, computed, inject, signal } from '@angular/core';

import type { InvoiceKey, ProfileField } from '../../../contract/billing';
import { Sending } from '../../core/sending';
import type { RequestFailure } from '../../session/failure-styles';
import { holdSession } from '../../session/hold-session';
import { TextKey, Translations } from '../../startup/translations';
import { DialogBoxService } from '../../ui/dialogs/dialog-box-service';
import { ToasterService } from '../../ui/toaster-service';
import type { CardToken } from './card-payment';
import { OneWindow } from './one-window';
import { OrderPayment } from './order-payment';
import { OtherPurchases } from './other-purchases';
import { PaymentMemory, StartedPayment, isCardKnown } from './payment-memory';
import { PlanPrice } from './plan-price';
import { keepPurchase, readPurchase } from './purchases';
import { SettingsSrv } from './settings-srv';
import { stayWhilePaying } from './stay-while-paying';
import { ChosenPlan, PaidPlan, PaymentMode } from './subscription';

/** Pays for the chosen plan: only once, and only the price that is displayed. */
export class PlanPayment {
  private readonly destroyRef = inject(DestroyRef);
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly orderPayment = inject(OrderPayment);
  private readonly settingsSrv = inject(SettingsSrv);
  private readonly toasterService = inject(ToasterService);
  private readonly translations = inject(Translations);
  private readonly isPaid = signal(false);
  /** Whether a dialog asks for a card to save. Nothing has been paid then, so the user may leave. */
  private readonly isAskingForCard = signal(false);
  private readonly oneWindow = new OneWindow(() => `payment for ${this.organizationId()}`);
  private readonly memory = new PaymentMemory(
    () => this.organizationId(),
    () => ({ planId: this.chosen().plan.id, discountCode: this.price.discountCode() }),
  );
  private readonly begun = this.memory.payment;
  private readonly otherPurchases: OtherPurchases;

  readonly price: PlanPrice;
  readonly sending = new Sending(({ error }) => {
    // The user may leave the page while the card is being charged. A failure is then reported by a toast.
    if (this.destroyRef.destroyed) {
      const inDoubt = 'INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.IN_DOUBT';
      const reason = this.begun() ? this.translations.get(inDoubt) : error;
      this.toasterService.failed(this.chosen().plan.plan_title, reason);
    }
  });
  /** Whether the form is locked, since a payment has been started with its values. */
  readonly isLocked = computed(() => this.sending.underWay() || this.isPaid() || isCardKnown(this.begun()));
  /** Whether the payment is being made. Before that, the user may still be asked for a card. */
  readonly isBeingMade = computed(() => this.sending.underWay() && isCardKnown(this.begun()));
  /** Whether the outcome of the last attempt is unknown. */
  readonly isInDoubt = computed(
    () => this.begun() !== undefined && !this.sending.underWay() && !this.isPaid(),
  );
  /** Id of the order, if only that is left of an earlier attempt. */
  readonly orderInDoubt = computed(() => {
    const begun = this.begun();
    return isCardKnown(begun) ? undefined : begun?.order.order_id;
  });
  /**
   * Whether the payment was started before the page was left or reloaded. The fields are hidden then, since the
   * payment continues with the stored data.
   */
  readonly isResumed = signal(false);
  /** The card payment that the payment provider has accepted. Our own service may not know about it yet. */
  readonly accepted = computed(() => this.begun()?.intent);

  /** `recall` is called when this page no longer shows what is true: the payment was continued elsewhere. */
  constructor(
    cluster: () => string,
    private readonly organizationId: () => number,
    private readonly chosen: () => ChosenPlan,
    private readonly recall: () => void,
  ) {
    this.price = new PlanPrice(organizationId, chosen);
    this.otherPurchases = new OtherPurchases(cluster, organizationId, chosen);
    stayWhilePaying(() => (this.isLocked() && !this.isAskingForCard()) || this.isInDoubt(), this.isPaid);
    this.destroyRef.onDestroy(() => {
      if (!this.sending.underWay()) {
        this.oneWindow.leave();
      }
    });
  }

  /** Orders the chosen plan, or resumes a payment that was started before. */
  async open(): Promise<void> {
    if (!this.memory.recall()) {
      this.recall();
      return;
    }
    const begun = this.begun();
    this.isResumed.set(isCardKnown(begun));
    this.price.mode.set(begun ? 'normal' : readPurchase(this.organizationId()).mode);
    if (begun) {
      // Keep other browser windows from paying for the same organization. If one of them already does, `pay` fails.
      void this.oneWindow.begin();
    }
    // Once the card is charged, the payment is completed without a price.
    if (!begun?.intent || begun.charge) {
      await this.price.ask(begun);
    }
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
    const isHere = await this.sending.run(async (abortSignal) => {
      const checkSession = holdSession();
      const checkHere = () => {
        checkSession();
        if (abortSignal.aborted) {
          throw this.failure('NOTIFICATIONS.ON_ERROR');
        }
      };
      if (!(await this.oneWindow.begin())) {
        throw this.failure('INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.OTHER_WINDOW');
      }
      try {
        isCurrent = await this.isCurrent();
        if (isCurrent) {
          const begun = isCardKnown(this.begun())
            ? this.begun()
            : await this.begin(details, createPaymentMethod, checkHere, abortSignal);
          paid = begun && (await this.finish(begun, checkHere, checkSession));
        }
      } finally {
        if (!this.begun() || !isCurrent || this.isPaid() || abortSignal.aborted) {
          this.oneWindow.leave();
        }
      }
    });
    if (isHere && !isCurrent) {
      this.recall();
    }
    return isHere ? paid : undefined;
  }

  /**
   * Whether the payment under way is still the displayed one, or none. Other windows may have started or continued one,
   * and the plan may have been activated from elsewhere.
   */
  private async isCurrent(): Promise<boolean> {
    const begun = this.begun();
    const mayBeCharged = begun && begun.savedCard === undefined;
    return this.memory.isCurrent() && !(mayBeCharged && (await this.otherPurchases.haveActivated()));
  }

  private async begin(
    details: readonly ProfileField<InvoiceKey>[],
    createPaymentMethod: () => Promise<CardToken>,
    checkHere: () => void,
    abortSignal: AbortSignal,
  ): Promise<StartedPayment | undefined> {
    const price = this.price.loading.answer();
    const mode = this.price.mode();
    if (!price || !mode) {
      return undefined;
    }
    const saved = await this.settingsSrv.updateOrganizationProfile(this.organizationId(), details);
    // Check the price again, since the VAT depends on the country that was just saved.
    if (!(await this.price.holds(price))) {
      throw this.failure('INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.PRICE_CHANGED');
    }
    checkHere();
    const card = mode === 'normal' ? { method: await createPaymentMethod() } : await this.askForCard();
    // Look for another plan last: the user may have taken a while to enter the card.
    if (!card || !(await this.otherPurchases.allowThis(abortSignal))) {
      return undefined;
    }
    checkHere();
    const receipt = saved.billing_type ?? 'RECEIPT';
    const begun = { ...price, ...card, receipt, isRepeated: this.begun() !== undefined };
    this.memory.keep(begun);
    return begun;
  }

  private async askForCard(): Promise<{ savedCard: number } | undefined> {
    const load = () => import('./vn-cc-manager').then((m) => m.VnCCManager);
    this.isAskingForCard.set(true);
    const card = await this.dialogBoxService
      .open(load, { orgId: this.organizationId() })
      .finally(() => this.isAskingForCard.set(false));
    return card && { savedCard: card.id };
  }

  private async finish(
    begun: StartedPayment,
    checkHere: () => void,
    checkSession: () => void,
  ): Promise<PaidPlan> {
    const { plan } = this.chosen();
    let { intent } = begun;
    try {
      if (begun.method && !intent) {
        intent = await this.orderPayment.charge(
          begun,
          plan.plan_cost_currency,
          this.organizationId(),
          checkHere,
        );
        this.memory.keep({ ...begun, intent });
        // The card may have been charged: go on if the user leaves the page, and stop only if the session has ended.
        checkSession();
      }
      const receipt = await this.orderPayment.activate(
        { ...begun, intent },
        this.organizationId(),
        this.price.discountCode(),
      );
      this.isPaid.set(true);
      // Throws if the session has expired. The started payment then stays stored, and the next login of the same user
      // finds out that the plan is active.
      checkSession();
      const paid = { mode: this.price.mode() ?? 'normal', charge: begun.charge, receipt };
      this.memory.keep(undefined);
      keepPurchase(this.organizationId(), { bought: { plan, paid } });
      if (this.destroyRef.destroyed) {
        const subscribed = this.translations.get('INSIDE_PAGE.ORGANIZATIONS.CONFIRMATION_PANEL.SUBSCRIBED');
        this.toasterService.success(`${subscribed} ${plan.plan_title}`);
      }
      return paid;
    } catch (failure) {
      if (await this.orderPayment.hasFailed(failure, intent)) {
        const { order, isRepeated } = begun;
        this.memory.keep(isRepeated ? { order, isRepeated } : undefined);
        this.isResumed.set(false);
      }
      throw failure;
    }
  }

  private failure(key: TextKey): RequestFailure {
    return { error: this.translations.get(key) };
  }
}
