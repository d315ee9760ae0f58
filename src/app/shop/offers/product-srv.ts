import { Injectable, inject } from '@angular/core';

import type { StoreCategory, StoreShippingCost } from '../../../contract/store';
import { filled } from '../../session/filled';
import { HttpHandler } from '../../session/http-handler';

/** What the food shop alone asks for. */
@Injectable({ providedIn: 'root' })
export class ProductSrv {
  private readonly httpHandler = inject(HttpHandler);

  getCategories(): Promise<StoreCategory[]> {
    return filled(this.httpHandler.get('product/categories', { cluster_id: 4 }), [{ name: '' }]);
  }

  /** What it costs to bring something to its buyer. */
  getShippingCost(): Promise<StoreShippingCost> {
    return filled(this.httpHandler.get('cluster/4/logistics-fee'), {
      minimum_cost: 0,
      cost_per_m3: 0,
      cost_per_kg: 0,
    });
  }

  /** Does what its `action` says, such as "get-groups" of a "place-id". */
  send(form: { action: string } & Record<string, unknown>): Promise<unknown> {
    return this.httpHandler.post('service/serviceAPI', form);
  }
}
