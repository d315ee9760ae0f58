import { DestroyRef, computed, inject, signal } from '@angular/core';

import type { InvoiceKey, PlanReceipt, ProfileField } from '../../../contract/billing';
import { Sending } from '../../core/sending';
import { Auth } from '../../session/auth';
import { RequestFailure, isRefusal } from '../../session/failure-styles';
import { holdSession } from '../../session/hold-session';
import { TextKey, Translations } from '../../startup/translations';
import { DialogBoxService } from '../../ui/dialogs/dialog-box-service';
import { ToasterService } from '../../ui/toaster-service';
import { CardIntent, CardPayment, CardToken } from './card-payment';
import { OneWindow } from './one-window';
import { PaymentSrv } from './payment-srv';
import { OrderedPrice, PlanPrice } from './plan-price';
import { PlanSrv } from './plan-srv';
import { keepPurchase, readPurchase } from './purchases';
import { SettingsSrv } from './settings-srv';
import { AcceptedPayment, StartedPayment, rememberPayment } from './started-payment';
import { stayWhilePaying } from './stay-while-paying';
import { ChosenPlan, PaidPlan, PaymentMode, isFree } from './subscription';

/**
 * Question before a card is charged for an organization that already has a paid plan, which another window may have
 * bought.
 */
const secondPlanQuestion = {
  title: 'INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.ACTIVE_TITLE',
  message: 'INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.ACTIVE',
  keep: 'INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.DO_NOT_PAY',
  discard: 'INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.PAY_AGAIN',
} as const;

/** Pays for the chosen plan: only once, and only the price that is displayed. */
export class PlanPayment {
  private readonly cardPayment = inject(CardPayment);
  private readonly destroyRef = inject(DestroyRef);
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly paymentSrv = inject(PaymentSrv);
  private readonly planSrv = inject(PlanSrv);
  private readonly settingsSrv = inject(SettingsSrv);
  private readonly toasterService = inject(ToasterService);
  private readonly translations = inject(Translations);
  private readonly user = inject(Auth).user;
  private readonly payerId = this.user()!.id;
  private readonly begun = signal<StartedPayment | undefined>(undefined);
  private readonly isPaid = signal(false);
  /** Whether a dialog asks for a card to save. Nothing has been paid then, so the user may leave. */
  private readonly isAskingForCard = signal(false);
  private readonly oneWindow = new OneWindow(() => `payment for ${this.organizationId()}`);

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
  readonly isLocked = computed(() => this.sending.underWay() || this.begun()?.means !== undefined);
  /** Whether the outcome of the last attempt is unknown. */
  readonly isInDoubt = computed(
    () => this.begun() !== undefined && !this.sending.underWay() && !this.isPaid(),
  );
  /** Id of the order, if only that is left of an earlier attempt. */
  readonly orderInDoubt = computed(() => {
    const begun = this.begun();
    return begun?.means ? undefined : begun?.price.order.order_id;
  });

  /**
   * Whether the payment was started before the page was left or reloaded. The fields are hidden then, since the
   * payment continues with the stored data.
   */
  readonly isResumed = signal(false);
  /** The card payment that the payment provider has accepted. Our own service may not know about it yet. */
  readonly accepted = computed(() => {
    const means = this.begun()?.means;
    return means && 'intent' in means ? means.intent : undefined;
  });

  constructor(
    private readonly cluster: () => string,
    private readonly organizationId: () => number,
    private readonly chosen: () => ChosenPlan,
  ) {
    this.price = new PlanPrice(organizationId, chosen);
    stayWhilePaying(() => (this.isLocked() && !this.isAskingForCard()) || this.isInDoubt(), this.isPaid);
    this.destroyRef.onDestroy(() => {
      if (!this.sending.underWay()) {
        this.oneWindow.leave();
      }
    });
  }

  /** Orders the chosen plan, or resumes a payment that was started before the page was left. */
  async open(): Promise<void> {
    const { begun, mode } = readPurchase(this.organizationId());
    this.price.mode.set(begun?.mode ?? mode);
    if (begun?.chosen.plan.id !== this.chosen().plan.id) {
      await this.price.ask();
      return;
    }
    this.begun.set(begun);
    this.isResumed.set(begun.means !== undefined);
    // Keep other browser windows from paying for the same organization. If one of them already does, `pay` fails.
    void this.oneWindow.begin();
    await this.price.ask(begun.price);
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
    let paid: PaidPlan | undefined;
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
        if (!this.begun()?.means) {
          const begun = await this.begin(details, createPaymentMethod, checkHere, abortSignal);
          if (!begun) {
            return;
          }
          this.keep(begun);
        }
        const price = this.price.loading.answer();
        if (price && !this.isPaid()) {
          paid = await this.finish(this.begun()!, price, checkHere, checkSession);
        }
      } finally {
        if (!this.begun() || this.isPaid() || abortSignal.aborted) {
          this.oneWindow.leave();
        }
      }
    });
    return isHere ? paid : undefined;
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
    if (
      (await this.hasPlan()) &&
      !(await this.dialogBoxService.mayDiscard(abortSignal, secondPlanQuestion))
    ) {
      return undefined;
    }
    checkHere();
    const means = mode === 'normal' ? { method: await createPaymentMethod() } : await this.askForCard();
    if (!means) {
      return undefined;
    }
    checkHere();
    return {
      chosen: this.chosen(),
      mode,
      price,
      receipt: saved.billing_type ?? 'RECEIPT',
      means,
      isRepeated: this.begun() !== undefined,
    };
  }

  /**
   * Whether the organization has a paid plan that the user may not know about: the chosen one, or one that was bought
   * since the plans were displayed.
   */
  private async hasPlan(): Promise<boolean> {
    const { plan, active = [] } = this.chosen();
    const plans = await this.planSrv.requestPlans(this.cluster(), this.organizationId());
    return plans.some(
      (existing) =>
        existing.is_active && !isFree(existing) && (existing.id === plan.id || !active.includes(existing.id)),
    );
  }

  private async askForCard(): Promise<AcceptedPayment | undefined> {
    const load = () => import('./vn-cc-manager').then((m) => m.VnCCManager);
    this.isAskingForCard.set(true);
    const card = await this.dialogBoxService
      .open(load, { orgId: this.organizationId() })
      .finally(() => this.isAskingForCard.set(false));
    return card && { savedCard: card.id };
  }

  private async finish(
    begun: StartedPayment,
    price: OrderedPrice,
    checkHere: () => void,
    checkSession: () => void,
  ): Promise<PaidPlan> {
    const { mode } = begun;
    let means = begun.means!;
    try {
      if ('method' in means) {
        means = { intent: await this.confirm(price, means.method, checkHere) };
        this.keep({ ...begun, means });
        // The card may have been charged: go on if the user leaves the page, and stop only if the session has ended.
        checkSession();
      }
      const receipt = await this.submit(begun, means);
      this.isPaid.set(true);
      const paid = { mode, charge: price.charge, receipt };
      // Throws if the session has expired. The started payment then stays stored, and the next login of the same user
      // continues it.
      checkSession();
      rememberPayment(this.payerId, this.organizationId());
      keepPurchase(this.organizationId(), {
        begun: undefined,
        bought: { plan: begun.chosen.plan, paid },
      });
      if (this.destroyRef.destroyed) {
        const subscribed = this.translations.get('INSIDE_PAGE.ORGANIZATIONS.CONFIRMATION_PANEL.SUBSCRIBED');
        this.toasterService.success(`${subscribed} ${begun.chosen.plan.plan_title}`);
      }
      return paid;
    } catch (failure) {
      if (isRefusal(failure) && !failure.unanswered && !(await this.mayBeCharged())) {
        this.keep(begun.isRepeated ? { ...begun, means: undefined } : undefined);
      }
      throw failure;
    }
  }

  /** The user may have signed out meanwhile. The payment is then remembered for them, but not shown to the next user. */
  private keep(begun: StartedPayment | undefined): void {
    rememberPayment(this.payerId, this.organizationId(), begun);
    if (this.user()?.id !== this.payerId) {
      return;
    }
    this.begun.set(begun);
    keepPurchase(this.organizationId(), { begun });
    if (!begun?.means) {
      this.isResumed.set(false);
    }
  }

  private async mayBeCharged(): Promise<boolean> {
    const intent = this.accepted();
    return intent !== undefined && !(await this.cardPayment.isDeclined(intent).catch(() => false));
  }

  /** Charges the card, after the cardholder's confirmation if the provider requires it. */
  private async confirm(
    { order, charge }: OrderedPrice,
    method: CardToken,
    checkHere: () => void,
  ): Promise<CardIntent> {
    const { result, intent } = await this.paymentSrv.setStripePaymentIntent({
      data: method,
      email: this.user()!.email,
      // Round, since 19.99 * 100 is 1998.9999999999998.
      amount: Math.round(charge.final_due_amount * 100),
      currency: this.chosen().plan.plan_cost_currency || charge.currency,
      org_id: this.organizationId(),
      order_id: order.order_id,
      product_type: 'PLAN',
    });
    if (result.error) {
      throw { error: result.error } satisfies RequestFailure;
    }
    if (result.requires_action) {
      checkHere();
      return this.cardPayment.handleCardAction(result.payment_intent_client_secret!);
    }
    return { id: intent!.id };
  }

  private submit({ chosen, price, receipt }: StartedPayment, means: AcceptedPayment): Promise<PlanReceipt> {
    const discountCode = chosen.discount?.discountCode;
    const card =
      'intent' in means
        ? [{ name: 'stripeToken', value: means.intent.id }]
        : [
            { name: 'saved_cc_id', value: means.savedCard },
            { name: 'free_trail', value: 'YES' },
          ];
    return this.paymentSrv.submitPayment({
      billing: [
        { name: 'order_id', value: price.order.order_id },
        ...card,
        ...(discountCode ? [{ name: 'discount_code', value: discountCode }] : []),
      ],
      organization_id: this.organizationId(),
      receipt,
    });
  }

  private failure(key: TextKey): RequestFailure {
    return { error: this.translations.get(key) };
  }
}
