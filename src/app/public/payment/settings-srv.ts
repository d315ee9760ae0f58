import { Injectable, inject } from '@angular/core';

import type {
  BillingType,
  Charge,
  CreditCard,
  InvoiceKey,
  PlanOrder,
  PlanOrderRequest,
  ProfileField,
} from '../../../contract/billing';
import type { RequestFailure } from '../../session/failure-styles';
import { HttpHandler } from '../../session/http-handler';
import { path } from '../../session/path';
import { Defaults, withDefaults } from '../../session/with-defaults';
import { Translations } from '../../startup/translations';

const chargeDefaults: Defaults<Charge> = {
  original_price: 0,
  price_incl_vat: Number,
  vat_rate: 0,
  vat_amount: 0,
  final_due_amount: Number,
  discount_amount: 0,
};

/** Requests for an organization's orders, prices, invoice details and cards. Each rejects with a `RequestFailure`. */
@Injectable({ providedIn: 'root' })
export class SettingsSrv {
  private readonly httpHandler = inject(HttpHandler);
  private readonly translations = inject(Translations);

  getPaymentOptions(order: PlanOrderRequest): Promise<{ order_details: PlanOrder }> {
    return withDefaults(this.httpHandler.post('store/order', order), { order_details: { expiry_date: '' } });
  }

  async getCharge(
    orderId: PlanOrder['order_id'],
    organization_id: number,
    discount_code?: string,
  ): Promise<Charge> {
    const query = { ...(discount_code && { discount_code }), organization_id };
    const charge = await withDefaults(
      this.httpHandler.get<Charge>(path`store/payment/charge/${orderId}`, query),
      chargeDefaults,
    );
    if (Number.isNaN(charge.price_incl_vat + charge.final_due_amount)) {
      // Reject the response if a price isn't a number, so that nobody is charged a wrong amount.
      const error = this.translations.get('NOTIFICATIONS.ON_ERROR');
      throw { error, unanswered: true } satisfies RequestFailure;
    }
    return charge;
  }

  /**
   * Saves the invoice details. The returned `billing_type` is what the organization gets for its payments from now on:
   * `INVOICE` or `RECEIPT`.
   */
  updateOrganizationProfile(
    organization_id: number,
    profile_data: readonly ProfileField<InvoiceKey>[],
  ): Promise<{ billing_type?: BillingType }> {
    return this.httpHandler.postChange('organization/update', { profile_data, organization_id });
  }

  /** Saves a card of an organization, or of the user if `orgId` is absent. */
  addCreditCard(card: CreditCard, orgId?: number): Promise<{ id: number }> {
    return this.httpHandler.post(
      orgId === undefined ? 'settings/credit-card' : path`organization/${orgId}/credit-card`,
      card,
    );
  }
}
