import { Injectable, inject } from '@angular/core';

import type { Count, OrderCount, ProviderOrderCount } from '../../contract/dashboard';
import { HttpHandler } from '../session/http-handler';
import { path } from '../session/path';
import { withDefaults } from '../session/with-defaults';

/** Requests for the dashboards: numbers of Oxels and orders, and the owner of a box. */
@Injectable({ providedIn: 'root' })
export class SummaryService {
  private readonly httpHandler = inject(HttpHandler);

  /** Returns the number of Oxels that the user belongs to. */
  async getPlaceCount(): Promise<number> {
    return (await withDefaults(this.httpHandler.get<Count>('summary/places-count'), { total: 0 })).total;
  }

  /** Returns the name of a box's owner. */
  async getPlaceOwner(id: number): Promise<string> {
    const { owner = '' } = await this.httpHandler.get<{ owner?: string }>(
      path`context/${id}/summary/place-owner`,
    );
    return owner;
  }

  /** Returns how many of the user's orders in the last 30 days are pending, and how many are accepted. */
  getOrders(): Promise<OrderCount> {
    return withDefaults(this.httpHandler.get('summary/myorder-count'), { PEND: 0, ACPT: 0 });
  }

  /** Returns the numbers of pending and accepted orders for each service provider that the user manages. */
  getSPOrders(): Promise<ProviderOrderCount[]> {
    return withDefaults(this.httpHandler.get('summary/sp-order-count'), [
      { providerName: '', stats: { PEND: 0, ACPT: 0 } },
    ]);
  }
}
