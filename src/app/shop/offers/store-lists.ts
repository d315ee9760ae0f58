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
 * Courses or products of the open box, with the sellers and categories to choose from. Shared by all pages and dialogs
 * of an app. Opening another box clears everything except the categories.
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
  /** Id of the seller of the last created course or product, preselected for the next one. */
  readonly lastSeller = signal<number | undefined>(undefined);

  constructor({ query, categories, ...first }: StoreKind) {
    this.requestCategories = categories;
    this.boxScope.join(() => this.lastSeller.set(undefined));
    this.offers = this.ofBox(
      new PagedList<ConfigurableProduct>(
        (wanted) => this.servicesSrv.getConfigurableProductList(this.boxId(), query(wanted)),
        first,
      ),
    );
  }

  /**
   * Requests the categories and sellers whenever a dialog opens, since they may have changed. Until the response
   * arrives, the dialog shows the previous ones.
   */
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

/** Item for sale. Its `id` is a copy of `entity.id`, since `PagedList` requires one. */
export interface ListedItem extends SimpleProduct {
  readonly id: number;
}

export const listedItem = (item: SimpleProduct): ListedItem => ({ ...item, id: item.entity.id });

export const sizeOf = ({ text }: ListedItem): string => text[text.languages[0]]?.title ?? '';
/** Product and size, as in "Farina per polenta, 1 kg". The size alone is not unique among products. */
export const itemName = (item: ListedItem): string => `${item.text.configurable_title}, ${sizeOf(item)}`;

/**
 * Lists of the products app: the products, their items (the sizes for sale), and the shipping rates, from which the
 * fees of an item are calculated.
 */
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

  /** Loads the shipping rates, which are the same for every box and seller. */
  askShippingCost(): Promise<void> {
    return this.shippingCost.ask(() => this.productSrv.getShippingCost());
  }
}

/**
 * Lists of the courses app: courses, sellers and categories. Events, exams and memberships are categories of courses.
 */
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

/** Lists of the products app, the food shop. */
export const productSynchronizer = new InjectionToken('products', { factory: () => new ProductLists() });
