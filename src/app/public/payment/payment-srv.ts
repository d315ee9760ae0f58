/*
 * Posts discount checks, card charges and plan activations through `HttpHandler`, with defaults
 * for some fields of the replies.
 */
import { Injectable, inject } from '@angular/core';

import type {
  DiscountCheck,
  DiscountReply,
  PlanPaymentIntentReply,
  PlanPaymentIntentRequest,
  PlanPaymentRequest,
  PlanReceipt,
} from '../../../contract/billing';
import { HttpHandler } from '../../session/http-handler';
import { withDefaults } from '../../session/with-defaults';

/** Requests that check a discount code and pay for a plan. Each rejects with a `RequestFailure`. */
@Injectable({ providedIn: 'root' })
export class PaymentSrv {
  private readonly httpHandler = inject(HttpHandler);

  validateDiscount(check: DiscountCheck): Promise<DiscountReply> {
    return withDefaults(this.httpHandler.post('store/discount/apply', check), {
      discounted_price: Number,
      discount_amount: Number,
    });
  }

  /**
   * `OrderPayment.charge` reads `result.error` without a check, so `result` needs its default.
   * Another call can charge the card again.
   */
  setStripePaymentIntent(request: PlanPaymentIntentRequest): Promise<PlanPaymentIntentReply> {
    return withDefaults(this.httpHandler.withLongTimeout.post('stripe/payment-intent', request), {
      result: {},
    });
  }

  /**
   * Activates the plan with the charged intent or stored card in `billing`.
   */
  submitPayment(payment: PlanPaymentRequest): Promise<PlanReceipt> {
    return this.httpHandler.withLongTimeout.post('store/payment', payment);
  }
}
