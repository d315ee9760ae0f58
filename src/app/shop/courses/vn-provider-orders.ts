/*
 * Requests the order counts for the place of the open box on creation, and keeps them in
 * `providers` for the template. From there, `open` leads to the orders of one seller, through a
 * state that `OutsideStates` opens.
 */
import { LowerCasePipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { mdiStorefrontOutline } from '@mdi/js';

import type { ProviderOrderCount } from '../../../contract/dashboard';
import { BoxSyncService } from '../../core/box-sync-service';
import { Loading } from '../../core/loading';
import { OutsideStates } from '../../session/outside-states';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnEmpty } from '../../ui/lists/vn-empty';
import { VnVontrelSummaryOrdersDetail } from '../../ui/orders/vn-vontrel-summary-orders-detail';
import { CapitalPipe } from '../../ui/text/capital-pipe';
import { VnLoading } from '../../ui/vn-loading';
import { ProviderOrderStatsService } from './provider-order-stats-service';

/** Tab with the number of recent orders of each seller that the user acts for. */
@Component({
  selector: 'vn-provider-orders',
  imports: [CapitalPipe, LowerCasePipe, TranslatePipe, VnEmpty, VnLoading, VnVontrelSummaryOrdersDetail],
  templateUrl: './vn-provider-orders.html',
  styleUrls: ['../../ui/table/tab.scss', './vn-provider-orders.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnProviderOrders {
  private readonly outsideStates = inject(OutsideStates);

  protected readonly providers = new Loading<readonly ProviderOrderCount[]>().reloadAfterFailedChange();
  protected readonly icon = mdiStorefrontOutline;

  constructor() {
    // `inject` only works while the component is being created, so the service is fetched here and
    // not inside the callback below, which may run later.
    const service = inject(ProviderOrderStatsService);
    // Needs an open box, or reading `realPlaceId` throws. The place is fixed from here on, even if
    // another box is opened.
    const placeId = Number(inject(BoxSyncService).value()!.realPlaceId);
    void this.providers.ask(() => service.getOrderStats(placeId));
  }

  protected open(id: number): void {
    // `id` is the seller whose orders are wanted; the cluster is the same for all of them.
    this.outsideStates.open('settings.serviceProviders.orders', { id, cluster: 'kestrano' });
  }
}
