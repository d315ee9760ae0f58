import { Injectable, inject } from '@angular/core';

import type { PlanPaymentRequest, PlanReceipt } from '../../../contract/billing';
import { wholeCents } from '../../core/whole-cents';
import { Auth } from '../../session/auth';
import { RequestFailure, isRefusal } from '../../session/failure-styles';
import { CardIntent, CardPayment } from './card-payment';
import type { StartedPayment } from './payment-memory';
import { PaymentSrv } from './payment-srv';

/** The two steps that pay for an order. Both can be repeated: no card is charged twice for the same order. */
@Injectable({ providedIn: 'root' })
export class OrderPayment {
  private readonly cardPayment = inject(CardPayment);
  private readonly paymentSrv = inject(PaymentSrv);
  private readonly user = inject(Auth).user;

  /** Charges the card. `checkHere` is called before its owner has to confirm that, if the provider requires it. */
  async charge(
    { order, charge, method }: StartedPayment,
    currency: string,
    organizationId: number,
    checkHere: () => void,
  ): Promise<CardIntent> {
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
    if (result.requires_action) {
      checkHere();
      return this.cardPayment.handleCardAction(result.payment_intent_client_secret!);
    }
    return { id: intent!.id };
  }

  /** Activates the plan, with the charged card or with a stored one. */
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

  /** Whether a step was refused for good, so that no card was or will be charged. */
  async hasFailed(failure: unknown, intent?: CardIntent): Promise<boolean> {
    const isRefused = isRefusal(failure) && !failure.unanswered;
    return isRefused && (!intent || this.cardPayment.isDeclined(intent).catch(() => false));
  }
}
