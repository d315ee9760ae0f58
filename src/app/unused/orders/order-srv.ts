/*
 * Builds addresses, queries and bodies for orders and hands them to `HttpHandler`. Reading goes
 * through `withDefaults`, with lists as defaults, and changes of status go through `putOnce` with
 * a body from `stepTo`. The service holds no state, so after a change a caller has to ask again to
 * see the new status.
 */
import { Injectable, inject } from '@angular/core';

import type {
  AvailableStatus,
  ItemProcessingStatus,
  Order,
  OrderHistoryEntry,
  OrderProcessingStatus,
} from '../../../contract/orders';
import { HttpHandler } from '../../session/http-handler';
import { path } from '../../session/path';
import { withDefaults } from '../../session/with-defaults';

/** Requests for orders of the food shop, which pass through several states until they are delivered. */
@Injectable({ providedIn: 'root' })
export class OrderSrv {
  private readonly httpHandler = inject(HttpHandler);

  /** Orders that the user has placed. */
  getMyOrders(clusterId: number): Promise<Order[]> {
    return this.list('v2/store/my-orders', { cluster_id: clusterId });
  }

  /** Orders of one seller. `expectedDelivery` limits them to a day: "2026-12-31". */
  getOrdersBySPId(spId: number, expectedDelivery?: string): Promise<Order[]> {
    return this.list(path`v2/store/provider/${spId}/orders`, dueOn(expectedDelivery));
  }

  /**
   * Orders of a whole cluster, limited to a day in the same way as those of one seller.
   */
  getOrdersByClusterId(clusterId: number, expectedDelivery?: string): Promise<Order[]> {
    return this.list(path`v2/store/cluster/${clusterId}/orders`, dueOn(expectedDelivery));
  }

  /**
   * The states that the service offers for whole orders. Single items have their own list, from
   * `getAvailableItemStatus`.
   */
  getAvailableOrderStatus(clusterId: number): Promise<AvailableStatus<OrderProcessingStatus>[]> {
    return withDefaults(
      this.httpHandler.get('v2/store/order-processing/available-status', { cluster_id: clusterId }),
      [],
    );
  }

  getAvailableItemStatus(clusterId: number): Promise<AvailableStatus<ItemProcessingStatus>[]> {
    return withDefaults(
      this.httpHandler.get('v2/store/item-processing/available-status', { cluster_id: clusterId }),
      [],
    );
  }

  getOrderHistory(orderId: number): Promise<OrderHistoryEntry[]> {
    return withDefaults(this.httpHandler.get(path`v2/store/order/${orderId}/processing-history`), []);
  }

  /**
   * The order is named in the address, its cluster in the body. The answer is passed on untyped
   * and without defaults.
   */
  updateOrderStatus(
    clusterId: number,
    orderId: number,
    statusName: OrderProcessingStatus,
    statusComment?: string,
  ): Promise<unknown> {
    const change = stepTo(clusterId, statusName, statusComment);
    return this.httpHandler.putOnce(path`v2/store/process-order/${orderId}`, change);
  }

  /**
   * Takes the id of an item, not of its order, and sends the same kind of body as
   * `updateOrderStatus`.
   */
  updateItemStatus(
    clusterId: number,
    itemId: number,
    statusName: ItemProcessingStatus,
    statusComment?: string,
  ): Promise<unknown> {
    const change = stepTo(clusterId, statusName, statusComment);
    return this.httpHandler.putOnce(path`v2/store/process-item/${itemId}`, change);
  }

  /**
   * Shared by the three lists of orders, so that they have the same defaults, in which an order
   * has an empty `items`.
   */
  private list(address: string, query?: Record<string, string | number>): Promise<Order[]> {
    return withDefaults(this.httpHandler.get(address, query), [{ items: [] }]);
  }
}

/**
 * "2026-12-31" becomes `{ ed: '2026-12-31' }`. A missing or empty day gives `undefined`, so no
 * limit is sent. This constant and the next may stand below the class because they are only read
 * when a method runs.
 */
const dueOn = (day?: string) => (day ? { ed: day } : undefined);

/**
 * The status travels as `action`. Spreading an empty or missing comment adds nothing, so
 * `status_comment` is absent then, not blank.
 */
const stepTo = (clusterId: number, action: string, comment?: string) => ({
  cluster_id: clusterId,
  action,
  ...(comment && { status_comment: comment }),
});
