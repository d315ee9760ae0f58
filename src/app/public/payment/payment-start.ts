import { inject } from '@angular/core';

import type { InvoiceKey, Plan, ProfileField } from '../../../contract/billing';
import type { RequestFailure } from '../../session/failure-styles';
import type { OwnedPlans } from '../../session/unfinished-payments';
import { Translations } from '../../startup/translations';
import { DialogBoxService, Discarding } from '../../ui/dialogs/dialog-box-service';
import type { CardToken } from './card-payment';
import type { PaymentMemory, StartedPayment } from './payment-memory';
import type { PlanPrice } from './plan-price';
import { PlanSrv, bestKnown } from './plan-srv';
import { SettingsSrv } from './settings-srv';
import { ChosenPlan, hasUnexpectedPlan } from './subscription';

const answers = {
  keep: 'INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.DO_NOT_PAY',
  discard: 'INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.PAY_AGAIN',
} as const;

/**
 * Question before an organization that already has a paid plan gets another one. Another window may have bought the
 * first.
 */
const secondPlanQuestion = {
  ...answers,
  title: 'INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.ACTIVE_TITLE',
  message: 'INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.ACTIVE',
} as const;

/** Question before an organization gets a paid plan although nobody can tell whether it has one already. */
const unknownPlanQuestion = {
  ...answers,
  title: 'INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.UNKNOWN_TITLE',
  message: 'INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.UNKNOWN',
} as const;

/** Question before a card is charged although an earlier payment may have gone through. */
const secondPaymentQuestion = {
  ...answers,
  title: 'INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.UNFINISHED_TITLE',
  message: 'INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.UNFINISHED_AGAIN',
} as const;

/** A new payment, with the card that the user has just entered if that is to be charged. */
export interface NewPayment {
  readonly payment: StartedPayment;
  readonly method?: CardToken;
}

/** Gets what a new payment needs: invoice details, a price that still holds, a card, and the user's consent. */
export class PaymentStart {
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly planSrv = inject(PlanSrv);
  private readonly settingsSrv = inject(SettingsSrv);
  private readonly translations = inject(Translations);

  constructor(
    private readonly cluster: () => string,
    private readonly organizationId: () => number,
    private readonly chosen: () => ChosenPlan,
    private readonly price: PlanPrice,
    private readonly memory: PaymentMemory,
  ) {}

  /** Charges nothing yet. Returns `undefined` if the user has cancelled or left the page, which aborts `abortSignal`. */
  async prepare(
    details: readonly ProfileField<InvoiceKey>[],
    createPaymentMethod: () => Promise<CardToken>,
    abortSignal: AbortSignal,
  ): Promise<NewPayment | undefined> {
    const price = this.price.loading.answer();
    const mode = this.price.mode();
    if (!price || !mode) {
      return undefined;
    }
    const saved = await this.settingsSrv.updateOrganizationProfile(this.organizationId(), details);
    // Check the price again, since the VAT depends on the country that was just saved.
    if (!(await this.price.holds(price))) {
      const error = this.translations.get('INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.PRICE_CHANGED');
      throw { error } satisfies RequestFailure;
    }
    if (abortSignal.aborted) {
      return undefined;
    }
    const method = mode === 'normal' ? await createPaymentMethod() : undefined;
    const savedCard = method ? undefined : await this.askForCard();
    if (!method && savedCard === undefined) {
      return undefined;
    }
    // Look for other payments and plans last: the user may have taken a while to enter the card.
    const offered = await this.planSrv.requestPlans(this.cluster(), this.organizationId());
    const before = await offered.findOwned();
    const isAllowed = await this.mayPay(offered.plans, before, abortSignal);
    if (!isAllowed || abortSignal.aborted) {
      return undefined;
    }
    const receipt = saved.billing_type ?? 'RECEIPT';
    const payment = { ...price, begunAt: Date.now(), before, savedCard, receipt };
    return { method, payment };
  }

  /** Asks about everything that the user might pay for twice. */
  private async mayPay(plans: readonly Plan[], owned: OwnedPlans, over: AbortSignal): Promise<boolean> {
    const ask = (question: Discarding) => this.dialogBoxService.mayDiscard(over, question);
    const isUnexpected = hasUnexpectedPlan(plans, this.chosen());
    const question = !bestKnown(owned) ? unknownPlanQuestion : isUnexpected ? secondPlanQuestion : undefined;
    return (
      (!question || (await ask(question))) && (!this.memory.hasDoubt() || (await ask(secondPaymentQuestion)))
    );
  }

  /** Returns the id of the card that the user has stored, if any. */
  private async askForCard(): Promise<number | undefined> {
    const load = () => import('./vn-cc-manager').then((m) => m.VnCCManager);
    const card = await this.dialogBoxService.open(load, { orgId: this.organizationId() });
    return card?.id;
  }
}
