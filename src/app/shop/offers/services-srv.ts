import { Injectable, inject } from '@angular/core';

import type {
  ConfigurableProduct,
  CourseForm,
  ProductForm,
  ProductPictureForm,
  ProductSetting,
  SimpleProduct,
  SimpleProductForm,
  StoreCategory,
} from '../../../contract/store';
import { itemsPage } from '../../core/paged-list';
import { HttpHandler } from '../../session/http-handler';
import { path } from '../../session/path';
import { Defaults, withDefaults } from '../../session/with-defaults';

export type Publication = 'publish' | 'unpublish';

/** Without `page`, the service returns the whole list. */
interface StoreQuery {
  page?: number;
  per_page?: number;
  search?: string;
  /**
   * Brand id of the food shop, to get only its products. If missing, courses and products of all brands are returned.
   */
  cluster?: '4';
}

/** Defaults for fields that the service may leave out. */
const offerDefaults: Defaults<ConfigurableProduct> = {
  default_language: 'it',
  context_name: String,
  real_context_name: String,
  allow_any_caps: 0,
  marketing_fee: 0,
  text: { languages: [] },
};
const itemDefaults: Defaults<SimpleProduct> = {
  entity: {},
  text: { languages: [], configurable_title: '' },
  price: { price: 0 },
  qty: {},
};

/** Requests for the courses and products of the store, and for the groups that may create them. */
@Injectable({ providedIn: 'root' })
export class ServicesSrv {
  private readonly httpHandler = inject(HttpHandler);

  getConfigurableProductList(
    boxId: number,
    query: StoreQuery,
  ): Promise<{ data: ConfigurableProduct[]; total?: number }> {
    return itemsPage(this.httpHandler.get(path`context/${boxId}/store`, { ...query }), offerDefaults);
  }

  getConfigurable(id: number): Promise<ConfigurableProduct> {
    return withDefaults(this.httpHandler.get(path`store/product/type/configurable/id/${id}`), offerDefaults);
  }

  createConfigurable(form: CourseForm | ProductForm): Promise<ConfigurableProduct> {
    return withDefaults(this.httpHandler.post('store/product/type/configurable', form), offerDefaults);
  }

  updateConfigurableProduct(
    id: number,
    form: CourseForm | ProductForm | ProductPictureForm,
  ): Promise<ConfigurableProduct> {
    return withDefaults(
      this.httpHandler.put(path`store/product/type/configurable/id/${id}`, form),
      offerDefaults,
    );
  }

  publishConfigurableProduct(id: number, action: Publication): Promise<unknown> {
    return this.httpHandler.put(path`store/product/type/configurable/id/${id}/${action}`, null);
  }

  /** Returns all items for sale in a box, newest first. */
  async getSimpleProductListByContextId(boxId: number): Promise<SimpleProduct[]> {
    const items = await withDefaults(
      this.httpHandler.get<SimpleProduct[]>(path`context/${boxId}/simple-products`),
      [itemDefaults],
    );
    return items.sort((one, other) => other.entity.id - one.entity.id);
  }

  createSimpleProduct(form: SimpleProductForm): Promise<SimpleProduct> {
    return withDefaults(this.httpHandler.post('store/product/type/simple', form), itemDefaults);
  }

  updateSimpleProduct(id: number, form: SimpleProductForm): Promise<SimpleProduct> {
    return withDefaults(this.httpHandler.put(path`store/product/type/simple/id/${id}`, form), itemDefaults);
  }

  publishSimpleProduct(id: number, action: Publication): Promise<unknown> {
    return this.httpHandler.put(path`store/product/type/simple/id/${id}/${action}`, null);
  }

  /** Returns the categories of courses. `ProductSrv` has those of the food shop. */
  getCategories(): Promise<StoreCategory[]> {
    return withDefaults(this.httpHandler.get('store/categories', { cluster_id: 2 }), [{ name: '' }]);
  }

  /** Returns the groups of an Oxel or context, and whether each of them may create courses and products there. */
  getProudctSetting(placeId: number): Promise<ProductSetting[]> {
    return withDefaults(this.httpHandler.get(path`courses/setting/context/${placeId}`), [
      { groupName: '', isEnabled: '0' },
    ]);
  }

  updateProudctSetting(placeId: number, groupId: number, isEnabled: boolean): Promise<unknown> {
    const action = isEnabled ? 'CREATE' : 'REMOVE';
    const change = { action, group_id: groupId, context_id: placeId };
    return this.httpHandler.put(path`courses/setting/context/${placeId}`, change);
  }

  /** Returns the orders that the user has placed. */
  getMyOrders(): Promise<unknown> {
    return this.httpHandler.get('store/orders');
  }

  updateOrder(id: number, order: unknown): Promise<unknown> {
    return this.httpHandler.put(path`store/order/${id}`, order);
  }
}
