/*
 * Starts two requests for order figures as soon as the component is created, and passes clicks on
 * to states outside this component. The user's own orders and those of the managed providers each
 * have a `Loading` of their own, so the template can show one part while the other is still
 * pending. The three handlers only open a state and change nothing here.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { mdiCartOutline, mdiStorefrontOutline } from '@mdi/js';

import type { OrderCount, ProviderOrderCount } from '../../../contract/dashboard';
import { Loading } from '../../core/loading';
import { OutsideStates } from '../../session/outside-states';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnCardRow } from '../../ui/lists/vn-card-row';
import { VnVontrelSummaryOrdersDetail } from '../../ui/orders/vn-vontrel-summary-orders-detail';
import { VnLoading } from '../../ui/vn-loading';
import { SummaryService } from '../summary-service';

/** Numbers of recent orders: by the user, and for each service provider that the user manages. */
@Component({
  selector: 'vn-vontrel-summary-orders',
  imports: [TranslatePipe, VnCardRow, VnLoading, VnVontrelSummaryOrdersDetail],
  templateUrl: './vn-vontrel-summary-orders.html',
  styleUrl: './vn-vontrel-summary-orders.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnVontrelSummaryOrders {
  private readonly outsideStates = inject(OutsideStates);

  protected readonly own = new Loading<OrderCount>();
  protected readonly providers = new Loading<readonly ProviderOrderCount[]>();
  protected readonly icons = { own: mdiCartOutline, provider: mdiStorefrontOutline };

  constructor() {
    const summaryService = inject(SummaryService);
    // Neither request waits for the other: both start within the constructor, and their results
    // arrive through the two `Loading` fields.
    void this.own.ask(() => summaryService.getOrders());
    void this.providers.ask(() => summaryService.getSPOrders());
  }

  protected openOwn(): void {
    this.outsideStates.open('settings.services');
  }

  protected openProviders(): void {
    this.outsideStates.open('settings.serviceProviders');
  }

  /**
   * Hands over the provider's id along with the fixed cluster 'kestrano', the same value that
   * `hasOrders` requires of the brand.
   */
  protected openProvider(id: number): void {
    this.outsideStates.open('settings.serviceProviders.orders', { id, cluster: 'kestrano' });
  }
}
