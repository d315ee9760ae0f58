import { Injectable, inject } from '@angular/core';

import type { Count, OrderCount, ProviderOrderCount } from '../../contract/dashboard';
import { filled } from '../session/filled';
import { HttpHandler } from '../session/http-handler';
import { path } from '../session/path';

/** What the dashboards alone ask for. */
@Injectable({ providedIn: 'root' })
export class SummaryService {
  private readonly httpHandler = inject(HttpHandler);

  /** How many Oxels the user belongs to. */
  async getPlaceCount(): Promise<number> {
    return Number((await this.httpHandler.get<Count>('summary/places-count')).total);
  }

  /** The name of whom a box belongs to. */
  async getPlaceOwner(id: number): Promise<string> {
    const { owner = '' } = await this.httpHandler.get<{ owner?: string }>(
      path`context/${id}/summary/place-owner`,
    );
    return owner;
  }

  /** What the user has ordered lately. */
  getOrders(): Promise<OrderCount> {
    return filled(this.httpHandler.get('summary/myorder-count'), { PEND: 0, ACPT: 0 });
  }

  /** What came in lately for each service provider that the user acts for. */
  getSPOrders(): Promise<ProviderOrderCount[]> {
    return filled(this.httpHandler.get('summary/sp-order-count'), [
      { providerName: '', stats: { PEND: 0, ACPT: 0 } },
    ]);
  }
}
