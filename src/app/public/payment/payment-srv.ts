import { Injectable, inject } from '@angular/core';

import type {
  DiscountCheck,
  DiscountReply,
  PlanPaymentIntentReply,
  PlanPaymentIntentRequest,
  PlanPaymentRequest,
  PlanReceipt,
} from '../../../contract/billing';
import { filled } from '../../session/filled';
import { HttpHandler } from '../../session/http-handler';

/** Requests that check a discount code and pay for a plan. Each rejects with a `RequestFailure`. */
@Injectable({ providedIn: 'root' })
export class PaymentSrv {
  private readonly httpHandler = inject(HttpHandler);

  validateDiscount(check: DiscountCheck): Promise<DiscountReply> {
    return filled(this.httpHandler.post('store/discount/apply', check), {
      discounted_price: Number,
      discount_amount: Number,
    });
  }

  setStripePaymentIntent(request: PlanPaymentIntentRequest): Promise<PlanPaymentIntentReply> {
    return filled(this.httpHandler.patiently.post('stripe/payment-intent', request), { result: {} });
  }

  submitPayment(payment: PlanPaymentRequest): Promise<PlanReceipt> {
    return this.httpHandler.patiently.post('store/payment', payment);
  }
}
