import { Injectable, inject } from '@angular/core';

import type { ConfigurableProduct, SimpleProduct, SimpleProductForm } from '../../../../../contract/store';
import { BoxSyncService } from '../../../../core/box-sync-service';
import { sameId } from '../../../../core/ids';
import { Loading } from '../../../../core/loading';
import { Create, CreateOnce } from '../../../../core/once';
import type { RequestFailure } from '../../../../session/failure-styles';
import { holdSession } from '../../../../session/hold-session';
import { TextKey, Translations } from '../../../../startup/translations';
import { readDecimal } from '../../../../ui/text/decimal';
import { textsToSend } from '../../../offers/language-texts';
import { ServicesSrv } from '../../../offers/services-srv';
import { ListedItem, listedItem, productSynchronizer } from '../../../offers/store-lists';
import { calculateLogisticFee, calculateMarketingFee } from './fees';
import { CURRENCY, ItemWords, itemBesideOthers, itemWords, languagesOf, packageOf } from './item-words';

/** Sells a product of the open box in one more size, once for each dialog, or changes a size of it. */
@Injectable()
export class ItemWriting {
  private readonly lists = inject(productSynchronizer);
  private readonly servicesSrv = inject(ServicesSrv);
  private readonly translations = inject(Translations);
  private readonly openBox = inject(BoxSyncService).value;
  private readonly boxId = Number(this.openBox()?.objid);
  /** What the form needs has come, or has failed to. */
  private prepared?: Promise<unknown>;

  /** Those to choose from. An item that is there already belongs to one of them. */
  readonly products = new Loading<readonly ConfigurableProduct[]>();

  /** Asks for what the form and its fees need. */
  prepare(item?: ListedItem): void {
    this.prepared = Promise.all([
      this.lists.askShippingCost(),
      this.products.ask(() => this.productsFor(item)),
    ]);
  }

  productWith(id: number | undefined): ConfigurableProduct | undefined {
    return id === undefined ? undefined : this.products.answer()?.find((product) => sameId(product.id, id));
  }

  async find({ id }: ListedItem): Promise<ListedItem | undefined> {
    return (await this.allItems()).find((item) => sameId(item.id, id));
  }

  /** For a form that opens. What it hands back creates the item. */
  creation(): Create<ItemWords, ListedItem> {
    const once = new CreateOnce(() => this.allItems());
    return (words, arrived) => this.create(words, once, arrived);
  }

  async change(before: ItemWords, after: ItemWords, item: ListedItem): Promise<void> {
    const checkSession = holdSession();
    const now = (await this.find(item)) ?? item;
    const words = itemBesideOthers(before, after, itemWords(now, this.translations.lang()));
    const { entity, price, general } = now;
    const product: SimpleProductForm['product'] = {
      ...(await this.fields(words)),
      price: { ...price, price: readDecimal(words.price)!, currency: CURRENCY },
      group_id: entity.group_id,
      hide_total_seats: entity.hide_total_seats,
      max_storage_duration: general?.max_storage_duration,
    };
    checkSession();
    this.lists.items.change(listedItem(await this.servicesSrv.updateSimpleProduct(item.id, { product })));
  }

  private async create(
    words: ItemWords,
    once: CreateOnce<ListedItem>,
    arrived?: () => void,
  ): Promise<ListedItem> {
    const checkSession = holdSession();
    const fields = await this.fields(words);
    checkSession();
    const { default_language } = this.productWith(words.configurable_id)!;
    const title = fields.title[default_language]!;
    const product: SimpleProductForm['product'] = {
      ...fields,
      price: readDecimal(words.price)!,
      group_id: 'NEW',
      group_name: words.group_name || title,
    };
    const isIt = ({ entity, text, price }: SimpleProduct) =>
      sameId(entity.configurable_id, product.configurable_id) &&
      Number(price.price) === product.price &&
      text[default_language]?.title === title;
    const item = listedItem(
      await once.run(product, () => this.servicesSrv.createSimpleProduct({ product }), isIt, arrived),
    );
    // Another box may have opened meanwhile, with a list of its own.
    if (sameId(this.boxId, this.openBox()?.objid)) {
      this.lists.items.add(item);
    }
    return item;
  }

  /** What new ones and old ones have. Both fees are those of this very moment, whatever was shown before. */
  private async fields(words: ItemWords) {
    await this.needed(this.products);
    const product = this.productWith(words.configurable_id)!;
    const rates = await this.needed(this.lists.shippingCost, 'MISC.NO_SHIPPING_RATES');
    const dimension = packageOf(words);
    const languages = languagesOf(product).filter((language) => language in words.texts);
    return {
      ...textsToSend(words.texts, languages),
      weight: readDecimal(words.weight)!,
      weight_unit: words.weight_unit,
      total_qty: Number(words.total_qty),
      dimension,
      currency: CURRENCY,
      marketing_fee: calculateMarketingFee(readDecimal(words.price)!, Number(product.marketing_fee)),
      logistics_fee: calculateLogisticFee(dimension, rates),
      configurable_id: product.id,
      cluster: '4' as const,
    };
  }

  /** It may be on its way, or is asked for once more. Without it nothing is saved, and the user hears why. */
  private async needed<Answer>(loading: Loading<Answer>, why?: TextKey): Promise<Answer> {
    await this.prepared;
    if (!loading.answer()) {
      await loading.retry();
    }
    const answer = loading.answer();
    if (!answer) {
      const reason = loading.failure()?.error ?? this.translations.get('NOTIFICATIONS.ON_ERROR');
      throw { error: why ? `${this.translations.get(why)} ${reason}` : reason } satisfies RequestFailure;
    }
    return answer;
  }

  private async productsFor(item?: ListedItem): Promise<readonly ConfigurableProduct[]> {
    const products = await this.allProducts();
    if (item && !products.some(({ id }) => sameId(id, item.entity.configurable_id))) {
      // Nobody could say how it is written, nor what it costs to sell it.
      throw { error: this.translations.get('NOTIFICATIONS.ON_ERROR') } satisfies RequestFailure;
    }
    return products;
  }

  /** The page beside may show only what somebody has searched for. */
  private async allProducts(): Promise<readonly ConfigurableProduct[]> {
    const { offers } = this.lists;
    const { answer, failure, underWay } = offers.loading;
    const isWhole = answer() && !failure() && !underWay() && !offers.isNarrowed();
    return isWhole
      ? offers.items()
      : (await this.servicesSrv.getConfigurableProductList(this.boxId, {})).data;
  }

  private async allItems(): Promise<ListedItem[]> {
    return (await this.servicesSrv.getSimpleProductListByContextId(this.boxId)).map(listedItem);
  }
}
