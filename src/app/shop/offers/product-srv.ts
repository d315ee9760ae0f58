import { Injectable, inject } from '@angular/core';

import type { StoreCategory, StoreShippingCost } from '../../../contract/store';
import { HttpHandler } from '../../session/http-handler';
import { withDefaults } from '../../session/with-defaults';

/** Requests that only the food shop needs. */
@Injectable({ providedIn: 'root' })
export class ProductSrv {
  private readonly httpHandler = inject(HttpHandler);

  getCategories(): Promise<StoreCategory[]> {
    return withDefaults(this.httpHandler.get('product/categories', { cluster_id: 4 }), [{ name: '' }]);
  }

  /** Rates from which the shipping cost of an item is calculated. */
  getShippingCost(): Promise<StoreShippingCost> {
    return withDefaults(this.httpHandler.get('cluster/4/logistics-fee'), {
      minimum_cost: 0,
      cost_per_m3: 0,
      cost_per_kg: 0,
    });
  }

  /** Calls a generic endpoint, where `action` names the operation, such as "get-groups" with a "place-id". */
  send(form: { action: string } & Record<string, unknown>): Promise<unknown> {
    return this.httpHandler.post('service/serviceAPI', form);
  }
}
