import { DestroyRef, computed, inject, signal } from '@angular/core';

import type { BillingType, InvoiceKey, PlanReceipt, ProfileField } from '../../../contract/billing';
import { Sending } from '../../core/sending';
import { Auth } from '../../session/auth';
import { RequestFailure, isRefusal } from '../../session/failure-styles';
import { holdSession } from '../../session/hold-session';
import { TextKey, Translations } from '../../startup/translations';
import { DialogBoxService } from '../../ui/dialogs/dialog-box-service';
import { Leaving } from '../../ui/dialogs/leaving';
import { followBrowser } from './browser-step';
import { CardPayment, CardToken } from './card-payment';
import { PaymentSrv } from './payment-srv';
import { OrderedPrice, PlanPrice } from './plan-price';
import { SettingsSrv } from './settings-srv';
import type { ChosenPlan, PaidPlan, PaymentMode } from './subscription';

/** `intent` is the payment that the provider has accepted. */
type Means = { readonly method: CardToken; intent?: string } | { readonly savedCard: number };

/** Until it is refused it may have been paid: then it is ended with all that it was begun with. */
interface Begun {
  readonly mode: PaymentMode;
  readonly price: OrderedPrice;
  readonly receipt: BillingType;
  readonly means: Means;
}

/** Whoever leaves may think that nothing was paid. */
const unfinished = {
  title: 'INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.UNFINISHED_TITLE',
  message: 'INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.UNFINISHED',
  keep: 'INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.STAY',
  discard: 'INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.LEAVE',
} as const;

/** Pays for the chosen plan: once, and never another price than the one on the screen. */
export class PlanPayment {
  private readonly cardPayment = inject(CardPayment);
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly paymentSrv = inject(PaymentSrv);
  private readonly settingsSrv = inject(SettingsSrv);
  private readonly translations = inject(Translations);
  private readonly user = inject(Auth).user;
  private readonly begun = signal<Begun | undefined>(undefined);
  private readonly isPaid = signal(false);

  readonly price: PlanPrice;
  readonly sending = new Sending();
  /** What is seen is what is paid with. */
  readonly isLocked = computed(() => this.sending.underWay() || this.begun() !== undefined);
  /** Nobody knows what became of the last try. */
  readonly isInDoubt = computed(() => this.isLocked() && !this.sending.underWay() && !this.isPaid());

  constructor(
    private readonly organizationId: () => number,
    private readonly chosen: () => ChosenPlan,
  ) {
    this.price = new PlanPrice(organizationId, chosen);
    const isOpen = () => this.isLocked() && !this.isPaid();
    const leaving = inject(Leaving);
    const isGoingBack = followBrowser();
    const release = leaving.hold(isOpen);
    const over = new AbortController();
    const stay = leaving.join(
      async () =>
        !isOpen() ||
        (await this.dialogBoxService.mayDiscard(over.signal, unfinished)) ||
        // Paid meanwhile: the step back only leaves the plans behind, and the receipt stays in sight.
        (this.isPaid() && isGoingBack()),
    );
    inject(DestroyRef).onDestroy(() => {
      release();
      stay();
      over.abort();
    });
  }

  /** Hands back what was bought. When it was not, `sending` tells why, unless the user thought better of it. */
  async pay(
    details: readonly ProfileField<InvoiceKey>[],
    createPaymentMethod: () => Promise<CardToken>,
  ): Promise<PaidPlan | undefined> {
    let paid: PaidPlan | undefined;
    const isHere = await this.sending.run(async (left) => {
      const checkSession = holdSession();
      const checkHere = () => {
        checkSession();
        if (left.aborted) {
          throw this.failure('NOTIFICATIONS.ON_ERROR');
        }
      };
      if (!this.begun()) {
        this.begun.set(await this.begin(details, createPaymentMethod, checkHere));
      }
      const begun = this.begun();
      if (begun && !this.isPaid()) {
        paid = await this.finish(begun, checkHere, checkSession);
      }
    });
    return isHere ? paid : undefined;
  }

  private async begin(
    details: readonly ProfileField<InvoiceKey>[],
    createPaymentMethod: () => Promise<CardToken>,
    checkHere: () => void,
  ): Promise<Begun | undefined> {
    const price = this.price.loading.answer();
    const mode = this.price.mode();
    if (!price || !mode) {
      return undefined;
    }
    const saved = await this.settingsSrv.updateOrganizationProfile(this.organizationId(), details);
    // VAT depends on the country that has just been saved.
    if (!(await this.price.holds(price))) {
      throw this.failure('INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.PRICE_CHANGED');
    }
    checkHere();
    const means = mode === 'normal' ? { method: await createPaymentMethod() } : await this.askForCard();
    checkHere();
    return means && { mode, price, receipt: saved.billing_type ?? 'RECEIPT', means };
  }

  private async askForCard(): Promise<Means | undefined> {
    const load = () => import('./vn-cc-manager').then((m) => m.VnCCManager);
    const card = await this.dialogBoxService.open(load, { orgId: this.organizationId() });
    return card && { savedCard: card.id };
  }

  private async finish(begun: Begun, checkHere: () => void, checkSession: () => void): Promise<PaidPlan> {
    const { mode, price, means } = begun;
    try {
      if ('method' in means) {
        means.intent ??= await this.confirm(price, means.method, checkHere);
        // Whoever has left by now has been charged, and gets what was paid for.
        checkSession();
      }
      const receipt = await this.submit(begun);
      this.isPaid.set(true);
      return { mode, charge: price.charge, receipt };
    } catch (failure) {
      const isCharged = 'method' in means && means.intent !== undefined;
      if (isRefusal(failure) && !failure.unanswered && !isCharged) {
        this.begun.set(undefined);
      }
      throw failure;
    }
  }

  /** Has the provider accept the payment, whose id it hands back. */
  private async confirm(
    { order, charge }: OrderedPrice,
    method: CardToken,
    checkHere: () => void,
  ): Promise<string> {
    const { result, intent } = await this.paymentSrv.setStripePaymentIntent({
      data: method,
      email: this.user()!.email,
      // 19.99 is 1998.9999999999998 hundredths.
      amount: Math.round(charge.final_due_amount * 100),
      currency: this.chosen().plan.plan_cost_currency,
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
    return intent!.id;
  }

  private submit({ price, receipt, means }: Begun): Promise<PlanReceipt> {
    const { discount } = this.chosen();
    const card =
      'method' in means
        ? [{ name: 'stripeToken', value: means.intent! }]
        : [
            { name: 'saved_cc_id', value: means.savedCard },
            { name: 'free_trail', value: 'YES' },
          ];
    return this.paymentSrv.submitPayment({
      billing: [
        { name: 'order_id', value: price.order.order_id },
        ...card,
        ...(discount ? [{ name: 'discount_code', value: discount.discountCode }] : []),
      ],
      organization_id: this.organizationId(),
      receipt,
    });
  }

  private failure(key: TextKey): RequestFailure {
    return { error: this.translations.get(key) };
  }
}
