/*
 * Requests the orders of one cluster when the component is created and displays them in a table
 * with two status components per row. The answer goes into OrderSynchronizer, and the table reads
 * its rows from there through HeldList, while Loading keeps track of the request.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';

import { Loading } from '../../core/loading';
import { HeldList } from '../../ui/table/held-list';
import { VnColumn } from '../../ui/table/vn-column';
import { VnDetail } from '../../ui/table/vn-detail';
import { VnTable } from '../../ui/table/vn-table';
import { OrderSrv } from '../../unused/orders/order-srv';
import { OrderSynchronizer } from '../../unused/orders/order-synchronizer';
import { VnOrderItems } from '../../unused/orders/vn-order-items';
import { VnOrderStatus } from '../../unused/orders/vn-order-status';
import { VnOrderStatusBasic } from '../../unused/orders/vn-order-status-basic';
import { FOOD_SHOP } from '../what-there-is';

/** Table of orders, made of components that no other page displays. */
@Component({
  selector: 'vn-order-sample',
  imports: [VnColumn, VnDetail, VnOrderItems, VnOrderStatus, VnOrderStatusBasic, VnTable],
  template: `
    <vn-table label="Orders" [list]="orders">
      <ng-container *vnColumn="let order of orders; name: 'Order'; text: 'id_code'" />
      <vn-order-status
        *vnColumn="let order of orders; name: 'vn-order-status'"
        [order]="order"
        [id]="order.id"
        [statusId]="order.status_id"
        [statusName]="order.status_name"
      />
      <vn-order-status-basic
        *vnColumn="let order of orders; name: 'vn-order-status-basic'"
        [orderId]="order.id"
        [statusName]="order.status_name"
      />
      <vn-order-items *vnDetail="let order of orders" [order]="order" reader="operator" />
    </vn-table>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnOrderSample {
  private readonly orderSrv = inject(OrderSrv);
  private readonly orderSynchronizer = inject(OrderSynchronizer);
  /**
   * The type of the result is left open, because the rows are read from the synchronizer and not
   * from here.
   */
  private readonly loading = new Loading<unknown>();

  /**
   * Joins the state of the request with the synchronizer's orders, so both must be declared above.
   */
  protected readonly orders = new HeldList(this.loading, this.orderSynchronizer.orders);

  constructor() {
    void this.loading.ask(async (abortSignal) => {
      const orders = await this.orderSrv.getOrdersByClusterId(FOOD_SHOP);
      // The request may have been aborted during the wait. Without this check, a late answer would
      // still replace the orders that the synchronizer holds by then.
      if (!abortSignal.aborted) {
        this.orderSynchronizer.setOrders(orders);
      }
      // Handed to Loading as the result of the request, even if the orders weren't stored.
      return orders;
    });
  }
}
