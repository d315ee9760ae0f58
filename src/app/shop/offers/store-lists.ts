import { InjectionToken, inject } from '@angular/core';

import type { ConfigurableProduct, ListedProvider, StoreCategory } from '../../../contract/store';
import { BoxScope } from '../../core/box-scope';
import { BoxSyncService } from '../../core/box-sync-service';
import { Loading } from '../../core/loading';
import { PagedList } from '../../core/paged-list';
import { ServiceProviderService } from '../sellers/service-provider-service';
import { ProductSrv } from './product-srv';
import { ServicesSrv } from './services-srv';

/**
 * What pages and dialogs of one store share: what is offered in the open box, who can sell there, and the categories. All
 * but the categories goes with the box.
 */
export class StoreLists {
  private readonly box = inject(BoxSyncService).value;
  private readonly serviceProviderService = inject(ServiceProviderService);
  private readonly servicesSrv = inject(ServicesSrv);

  readonly offers = new PagedList<ConfigurableProduct>(
    (query) => this.servicesSrv.getConfigurableProductList(Number(this.box()?.objid), query),
    // What is offered below a box is always listed with it.
    { perPage: 10, subLevels: true },
  );
  readonly providers = new Loading<readonly ListedProvider[]>();
  readonly categories = new Loading<readonly StoreCategory[]>();

  constructor(private readonly requestCategories: () => Promise<readonly StoreCategory[]>) {
    inject(BoxScope).join(() => {
      this.offers.clear();
      this.providers.clear();
    });
  }

  /** Asks for what a dialog needs. Sellers are approved every day: those known from before stand there meanwhile. */
  prepare(): void {
    if (!this.categories.answer()) {
      void this.categories.ask(() => this.requestCategories());
    }
    void this.providers.ask(() => this.serviceProviderService.getSPByPlace(Number(this.box()?.objid)));
  }
}

/** Of courses, events, memberships and so on. */
export const servicesSynchronizer = new InjectionToken('courses', {
  factory: () => {
    const servicesSrv = inject(ServicesSrv);
    return new StoreLists(() => servicesSrv.getCategories());
  },
});

/** Of the food shop. */
export const productSynchronizer = new InjectionToken('products', {
  factory: () => {
    const productSrv = inject(ProductSrv);
    return new StoreLists(() => productSrv.getCategories());
  },
});
