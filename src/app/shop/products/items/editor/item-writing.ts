import { Injectable, computed, inject } from '@angular/core';

import type {
  ConfigurableProduct,
  SimpleProductForm,
  StoreShippingCost,
  WeightUnit,
} from '../../../../../contract/store';
import { BoxSyncService } from '../../../../core/box-sync-service';
import { Loading } from '../../../../core/loading';
import { Create, CreateOnce } from '../../../../core/once';
import { OwnFailure, RequestFailure } from '../../../../session/failure-styles';
import { Translations } from '../../../../startup/translations';
import { readDecimal } from '../../../../ui/text/decimal';
import { textsToSend } from '../../../offers/language-texts';
import { ServicesSrv } from '../../../offers/services-srv';
import { ListedItem, listedItem, productSynchronizer } from '../../../offers/store-lists';
import { calculateLogisticFee, calculateMarketingFee } from './fees';
import {
  CURRENCY,
  ItemValues,
  isItem,
  itemValues,
  languagesOf,
  mergeItemChanges,
  packageOf,
} from './item-values';

/** Creates and changes items, the sizes in which a product of the open box is sold. */
@Injectable()
export class ItemWriting {
  private readonly lists = inject(productSynchronizer);
  private readonly servicesSrv = inject(ServicesSrv);
  private readonly translations = inject(Translations);
  private readonly openBox = inject(BoxSyncService).value;
  private readonly boxId = Number(this.openBox()?.objid);
  /** Resolves when the request for the shipping rates has succeeded or failed. */
  private prepared?: Promise<void>;

  readonly loadingProducts = new Loading<readonly ConfigurableProduct[]>();
  /** Products to choose from. Until they have loaded, those from the page behind the dialog are used. */
  readonly products = computed(() => this.loadingProducts.answer() ?? this.listedProducts());

  /**
   * Loads the products and the shipping rates. If the product of an existing `item` is missing, loading counts as
   * failed.
   */
  prepare(item?: ListedItem): void {
    this.prepared = this.lists.askShippingCost();
    void this.loadingProducts.ask(async () => {
      const products = await this.allProducts();
      if (item) {
        this.among(products, item.entity.configurable_id);
      }
      return products;
    });
  }

  productWith(id: number | undefined): ConfigurableProduct | undefined {
    return id === undefined ? undefined : this.products()?.find((product) => product.id === id);
  }

  /** Returns the latest version of an item. Nobody can delete one, so a list without it isn't complete. */
  async find(item: ListedItem): Promise<ListedItem> {
    return (await this.allItems()).find(({ id }) => id === item.id) ?? item;
  }

  creation(): Create<ItemValues, ListedItem> {
    const once = new CreateOnce<ItemValues, ListedItem>(
      () => this.allItems(),
      (item, values) => isItem(item, values, this.translations.lang()),
    );
    return async (written) => {
      const { record, values } = await once.run(written, async () => {
        const product = await this.newItem(written);
        return this.servicesSrv.createSimpleProduct({ product });
      });
      const item = listedItem(record);
      // Add the item to the list, unless the user has opened another box meanwhile.
      if (this.boxId === this.openBox()?.objid) {
        this.lists.items.add(item);
      }
      return { record: item, values };
    };
  }

  async change(before: ItemValues, after: ItemValues, item: ListedItem): Promise<void> {
    const [stored, product] = await Promise.all([this.find(item), this.productNow(after)]);
    const now = itemValues(stored, this.translations.lang());
    const values = mergeItemChanges(before, after, now);
    const { entity, price, general } = stored;
    const changed: SimpleProductForm['product'] = {
      ...(await this.fields(values, product, now.texts)),
      price: { ...price, price: readDecimal(values.price)!, currency: CURRENCY },
      group_id: entity.group_id,
      hide_total_seats: entity.hide_total_seats,
      max_storage_duration: general?.max_storage_duration,
    };
    this.lists.items.change(
      listedItem(await this.servicesSrv.updateSimpleProduct(item.id, { product: changed })),
    );
  }

  private async newItem(values: ItemValues): Promise<SimpleProductForm['product']> {
    const product = await this.productNow(values);
    const fields = await this.fields(values, product);
    return {
      ...fields,
      price: readDecimal(values.price)!,
      group_id: 'NEW',
      group_name: values.group_name || fields.title[product.default_language]!,
    };
  }

  /**
   * Returns the fields that are sent for new and existing items. Calculates both fees from current data, even if the
   * form displayed older ones. `stored` has the texts of an existing one.
   */
  private async fields(values: ItemValues, product: ConfigurableProduct, stored?: ItemValues['texts']) {
    const rates = await this.rates();
    const dimension = packageOf(values);
    const languages = languagesOf(product).filter((language) => language in values.texts);
    return {
      ...textsToSend(values.texts, languages, stored),
      weight: readDecimal(values.weight)!,
      // Required in the form, like the weight.
      weight_unit: values.weight_unit as WeightUnit,
      total_qty: Number(values.total_qty),
      dimension,
      currency: CURRENCY,
      marketing_fee: calculateMarketingFee(readDecimal(values.price)!, Number(product.marketing_fee)),
      logistics_fee: calculateLogisticFee(dimension, rates),
      configurable_id: product.id,
      cluster: '4' as const,
    };
  }

  /**
   * Waits for the shipping rates, and requests them again if they failed to load. If they are still missing, saving
   * fails with the reason.
   */
  private async rates(): Promise<StoreShippingCost> {
    const { shippingCost } = this.lists;
    await this.prepared;
    if (!shippingCost.answer()) {
      await shippingCost.retry();
    }
    const rates = shippingCost.answer();
    if (!rates) {
      const reason = shippingCost.failure()?.error ?? this.translations.get('NOTIFICATIONS.ON_ERROR');
      const error = `${this.translations.get('MISC.NO_SHIPPING_RATES')} ${reason}`;
      throw { error } satisfies RequestFailure;
    }
    return rates;
  }

  /**
   * Loads the current product, since others may have changed it: its languages decide which texts are sent, its
   * category determines the marketing fee.
   */
  private async productNow({ configurable_id }: ItemValues): Promise<ConfigurableProduct> {
    return this.among(await this.allProducts(), configurable_id);
  }

  private among(products: readonly ConfigurableProduct[], id: number | undefined): ConfigurableProduct {
    const found = products.find((product) => product.id === id);
    if (!found) {
      // Fail without the product, since the languages and the marketing fee of its item depend on it.
      throw new OwnFailure('NOTIFICATIONS.ON_ERROR');
    }
    return found;
  }

  private async allProducts(): Promise<readonly ConfigurableProduct[]> {
    return (await this.servicesSrv.getConfigurableProductList(this.boxId, {})).data;
  }

  /** Products of the page behind the dialog, unless its list is still loading or narrowed down by a search. */
  private listedProducts(): readonly ConfigurableProduct[] | undefined {
    const { offers } = this.lists;
    const { answer, failure, underWay } = offers.loading;
    const isWhole = answer() && !failure() && !underWay() && !offers.isNarrowed();
    return isWhole ? offers.items() : undefined;
  }

  private async allItems(): Promise<ListedItem[]> {
    return (await this.servicesSrv.getSimpleProductListByContextId(this.boxId)).map(listedItem);
  }
}
