import { Injectable, inject } from '@angular/core';

import type { PlanPaymentRequest, PlanReceipt } from '../../../contract/billing';
import { wholeCents } from '../../core/whole-cents';
import { Auth } from '../../session/auth';
import type { RequestFailure } from '../../session/failure-styles';
import { Translations } from '../../startup/translations';
import type { CardToken } from './card-payment';
import type { StartedPayment } from './payment-memory';
import { PaymentSrv } from './payment-srv';

/** The two requests that pay for an order. */
@Injectable({ providedIn: 'root' })
export class OrderPayment {
  private readonly paymentSrv = inject(PaymentSrv);
  private readonly translations = inject(Translations);
  private readonly user = inject(Auth).user;

  /** Charges the card, each time it is called. Returns only a secret if the cardholder has to confirm that first. */
  async charge(
    { order, charge }: StartedPayment,
    method: CardToken,
    currency: string,
    organizationId: number,
  ): Promise<Pick<StartedPayment, 'intent' | 'secret'>> {
    const { result, intent } = await this.paymentSrv.setStripePaymentIntent({
      data: method,
      email: this.user()!.email,
      amount: wholeCents(charge!.final_due_amount * 100),
      currency: currency || charge!.currency,
      org_id: organizationId,
      order_id: order.order_id,
      product_type: 'PLAN',
    });
    if (result.error) {
      throw { error: result.error } satisfies RequestFailure;
    }
    if (result.requires_action && result.payment_intent_client_secret) {
      return { secret: result.payment_intent_client_secret };
    }
    if (!intent?.id) {
      // Nobody can tell whether the card was charged.
      throw {
        error: this.translations.get('NOTIFICATIONS.ON_ERROR'),
        unanswered: true,
      } satisfies RequestFailure;
    }
    return { intent: { id: intent.id } };
  }

  /** Activates the plan, with the charged card or with a stored one. Never charges a card again. */
  activate(
    { order, intent, savedCard, receipt }: StartedPayment,
    organization_id: number,
    discountCode?: string,
  ): Promise<PlanReceipt> {
    const billing: PlanPaymentRequest['billing'] = [{ name: 'order_id', value: order.order_id }];
    if (intent) {
      billing.push({ name: 'stripeToken', value: intent.id });
    } else {
      billing.push({ name: 'saved_cc_id', value: savedCard! }, { name: 'free_trail', value: 'YES' });
    }
    if (discountCode) {
      billing.push({ name: 'discount_code', value: discountCode });
    }
    return this.paymentSrv.submitPayment({ billing, organization_id, receipt });
  }
}
