import { Injectable, inject } from '@angular/core';

import type { ProviderOrderCount } from '../../../contract/dashboard';
import { HttpHandler } from '../../session/http-handler';
import { path } from '../../session/path';
import { withDefaults } from '../../session/with-defaults';

/** Requests the number of recent orders in an Oxel, for each seller that the user acts for. */
@Injectable({ providedIn: 'root' })
export class ProviderOrderStatsService {
  private readonly httpHandler = inject(HttpHandler);

  getOrderStats(placeId: number): Promise<ProviderOrderCount[]> {
    return withDefaults(this.httpHandler.get(path`summary/sp-order-count/${placeId}`), [
      { providerName: '', stats: { PEND: 0, ACPT: 0 } },
    ]);
  }
}
