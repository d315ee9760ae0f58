import { Injectable, inject } from '@angular/core';

import type {
  ConfigurableProduct,
  CourseCreation,
  ProductSetting,
  StoreCategory,
} from '../../../contract/store';
import type { ListQuery } from '../../core/paged-list';
import { HttpHandler } from '../../session/http-handler';
import { path } from '../../session/path';

type Publication = 'publish' | 'unpublish';

/** What is offered in the store, and who may offer it. */
@Injectable({ providedIn: 'root' })
export class ServicesSrv {
  private readonly httpHandler = inject(HttpHandler);

  /** Of a box, page by page. */
  async getConfigurableProductList(
    boxId: number,
    { page, perPage, search }: ListQuery,
  ): Promise<{ data: ConfigurableProduct[]; total: number }> {
    const query = { page, per_page: perPage, search };
    const { items, total } = await this.httpHandler.get<{ items: ConfigurableProduct[]; total: number }>(
      path`context/${boxId}/store`,
      query,
    );
    return { data: items, total };
  }

  getConfigurable(id: number): Promise<ConfigurableProduct> {
    return this.httpHandler.get(path`store/product/type/configurable/id/${id}`);
  }

  createConfigurable(form: CourseCreation): Promise<ConfigurableProduct> {
    return this.httpHandler.post('store/product/type/configurable', form);
  }

  updateConfigurableProduct(id: number, form: unknown): Promise<ConfigurableProduct> {
    return this.httpHandler.put(path`store/product/type/configurable/id/${id}`, form);
  }

  publishConfigurableProduct(id: number, action: Publication): Promise<unknown> {
    return this.httpHandler.put(path`store/product/type/configurable/id/${id}/${action}`, null);
  }

  getSimpleProductListByContextId(boxId: number): Promise<unknown> {
    return this.httpHandler.get(path`context/${boxId}/simple-products`);
  }

  createSimpleProduct(form: unknown): Promise<unknown> {
    return this.httpHandler.post('store/product/type/simple', form);
  }

  updateSimpleProduct(id: number, form: unknown): Promise<unknown> {
    return this.httpHandler.put(path`store/product/type/simple/id/${id}`, form);
  }

  publishSimpleProduct(id: number, action: Publication): Promise<unknown> {
    return this.httpHandler.put(path`store/product/type/simple/id/${id}/${action}`, null);
  }

  /** Of the courses; products of the food shop have categories of their own. */
  getCategories(): Promise<StoreCategory[]> {
    return this.httpHandler.get('store/categories', { cluster_id: 2 });
  }

  /** Which groups may offer something in a place. */
  getProudctSetting(placeId: number): Promise<ProductSetting[]> {
    return this.httpHandler.get(path`courses/setting/context/${placeId}`);
  }

  updateProudctSetting(placeId: number, groupId: number, isEnabled: boolean): Promise<unknown> {
    const action = isEnabled ? 'CREATE' : 'REMOVE';
    const change = { action, group_id: groupId, context_id: placeId };
    return this.httpHandler.put(path`courses/setting/context/${placeId}`, change);
  }

  /** What the user has ordered. */
  getMyOrders(): Promise<unknown> {
    return this.httpHandler.get('store/orders');
  }

  updateOrder(id: number, order: unknown): Promise<unknown> {
    return this.httpHandler.put(path`store/order/${id}`, order);
  }
}
