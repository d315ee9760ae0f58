import { Injectable, signal } from '@angular/core';

import type {
  AvailableStatus,
  ItemProcessingStatus,
  Order,
  OrderItem,
  OrderProcessingStatus,
} from '../../../contract/orders';

type States<Name> = readonly AvailableStatus<Name>[] | undefined;

/** The orders that tables display, and the states that an order or an item can have in the shop. */
@Injectable({ providedIn: 'root' })
export class OrderSynchronizer {
  private readonly held = signal<readonly Order[]>([]);
  /** All states that an order of the shop can have. `undefined` until they have loaded. */
  private readonly orderStates = signal<States<OrderProcessingStatus>>(undefined);
  private readonly itemStates = signal<States<ItemProcessingStatus>>(undefined);

  readonly orders = this.held.asReadonly();
  readonly getAvailableOrderStatus = this.orderStates.asReadonly();
  readonly getAvailableItemStatus = this.itemStates.asReadonly();

  setOrders(orders: readonly Order[]): void {
    this.held.set(orders);
  }

  /** Changes one field of a displayed order. Does nothing if the order is not displayed. */
  updateOrder<Name extends keyof Order>(id: number, prop: Name, value: Order[Name]): void {
    this.held.update((orders) =>
      orders.map((order) => (order.id === id ? { ...order, [prop]: value } : order)),
    );
  }

  updateItem(orderId: number, itemId: number, changes: Partial<OrderItem>): void {
    const items = this.held().find(({ id }) => id === orderId)?.items ?? [];
    this.updateOrder(
      orderId,
      'items',
      items.map((item) => (item.id === itemId ? { ...item, ...changes } : item)),
    );
  }

  setAvailableOrderStatus(states: States<OrderProcessingStatus>): void {
    this.orderStates.set(states);
  }

  setAvailableItemStatus(states: States<ItemProcessingStatus>): void {
    this.itemStates.set(states);
  }

  /** Removes the orders. The available states stay, since they apply to every order. */
  clear(): void {
    this.held.set([]);
  }
}
