import { InjectionToken, inject, signal } from '@angular/core';

import type {
  ConfigurableProduct,
  ListedProvider,
  SimpleProduct,
  StoreCategory,
  StoreShippingCost,
} from '../../../contract/store';
import { BoxScope } from '../../core/box-scope';
import { BoxSyncService } from '../../core/box-sync-service';
import { Loading } from '../../core/loading';
import { FirstChoice, ListQuery, PagedList } from '../../core/paged-list';
import { ServiceProviderService } from '../sellers/service-provider-service';
import { ProductSrv } from './product-srv';
import { ServicesSrv } from './services-srv';

interface StoreKind extends FirstChoice {
  readonly query: (query: ListQuery) => Parameters<ServicesSrv['getConfigurableProductList']>[1];
  readonly categories: () => Promise<readonly StoreCategory[]>;
}

/**
 * What pages and dialogs of one store share: what is offered in the open box, who can sell there, and the categories. All
 * but the categories goes with the box.
 */
export class StoreLists {
  private readonly serviceProviderService = inject(ServiceProviderService);
  protected readonly servicesSrv = inject(ServicesSrv);
  private readonly box = inject(BoxSyncService).value;
  private readonly boxScope = inject(BoxScope);
  private readonly requestCategories: StoreKind['categories'];

  readonly offers: PagedList<ConfigurableProduct>;
  readonly providers = this.ofBox(new Loading<readonly ListedProvider[]>());
  readonly categories = new Loading<readonly StoreCategory[]>();
  /** Who sells what was offered last: whoever offers much, mostly goes on with the same one. */
  readonly lastSeller = signal<number | undefined>(undefined);

  constructor({ query, categories, ...first }: StoreKind) {
    this.requestCategories = categories;
    this.boxScope.join(() => this.lastSeller.set(undefined));
    this.offers = this.ofBox(
      new PagedList<ConfigurableProduct>(
        (wanted) => this.servicesSrv.getConfigurableProductList(this.boxId(), query(wanted)),
        // What is offered below a box is always listed with it.
        { ...first, subLevels: true },
      ),
    );
  }

  /** Asks for what a dialog needs. Sellers are approved every day: what is known from before stands there meanwhile. */
  prepare(): void {
    void this.categories.ask(() => this.requestCategories());
    void this.providers.ask(() => this.serviceProviderService.getSPByPlace(this.boxId()));
  }

  protected boxId(): number {
    return Number(this.box()?.objid);
  }

  protected ofBox<List extends { clear: () => void }>(list: List): List {
    this.boxScope.join(() => list.clear());
    return list;
  }
}

/** An item, by the id of its entity. */
export interface ListedItem extends SimpleProduct {
  readonly id: number;
}

export const listedItem = (item: SimpleProduct): ListedItem => ({ ...item, id: Number(item.entity.id) });

export const sizeOf = ({ text }: ListedItem): string => text[text.languages[0]]?.title ?? '';
/** Sizes of several products may be called the same: "Farina per polenta, 1 kg". */
export const itemName = (item: ListedItem): string => `${item.text.configurable_title}, ${sizeOf(item)}`;

/** Products come all at once, and are sold as items, each of which pays for its way to the buyer. */
export class ProductLists extends StoreLists {
  private readonly productSrv = inject(ProductSrv);

  readonly items = this.ofBox(
    new PagedList<ListedItem>(
      async () => (await this.servicesSrv.getSimpleProductListByContextId(this.boxId())).map(listedItem),
      { perPage: Infinity },
    ),
  );
  readonly shippingCost = new Loading<StoreShippingCost>();

  constructor() {
    const productSrv = inject(ProductSrv);
    super({
      query: ({ search }) => (search ? { search, cluster: '4' } : {}),
      categories: () => productSrv.getCategories(),
      perPage: Infinity,
    });
  }

  /** Shipping rates are the same for everybody. */
  askShippingCost(): Promise<void> {
    return this.shippingCost.ask(() => this.productSrv.getShippingCost());
  }
}

/** Of courses, events, memberships and so on. */
export const servicesSynchronizer = new InjectionToken('courses', {
  factory: () => {
    const servicesSrv = inject(ServicesSrv);
    return new StoreLists({
      query: ({ page, perPage, search }) => ({ page, per_page: perPage, search }),
      categories: () => servicesSrv.getCategories(),
      perPage: 10,
    });
  },
});

/** Of the food shop. */
export const productSynchronizer = new InjectionToken('products', { factory: () => new ProductLists() });
