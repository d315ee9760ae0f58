import { Injectable, Signal, inject } from '@angular/core';

import type {
  AvailableStatus,
  ItemProcessingStatus,
  Order,
  OrderItem,
  OrderProcessingStatus,
} from '../../../contract/orders';
import type { TextKey } from '../../startup/translations';
import { DialogBoxService } from '../../ui/dialogs/dialog-box-service';
import { OrderSrv } from './order-srv';
import { OrderSynchronizer } from './order-synchronizer';

/** The brand whose orders go through states. */
const FOOD_SHOP = 4;

type Kind = 'ORDER' | 'ORDER_ITEM';

export const stateName = (kind: Kind, state: string) => `${kind}_STATUS.${state}` as TextKey;
export const stateMeaning = (kind: Kind, state: string) => `${kind}_STATUS_INFO.${state}` as TextKey;

/** What goes on to its buyer state by state: an order, or something that was ordered. */
export interface Processed extends Pick<
  Order | OrderItem,
  'id' | 'status_id' | 'status_name' | 'status_comment'
> {
  readonly kind: Kind;
  readonly title: TextKey;
  /** What people call it. */
  readonly name: string;
  /** Those that it can have, once they are known. */
  readonly states: Signal<readonly AvailableStatus[] | undefined>;
  askStates(left: AbortSignal): Promise<void>;
  save(state: AvailableStatus, comment: string): Promise<void>;
}

/** Opens the dialog in which orders, and what was ordered, go on. What is saved there stands in the held orders at once. */
@Injectable({ providedIn: 'root' })
export class Processing {
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly orderSrv = inject(OrderSrv);
  private readonly orderSynchronizer = inject(OrderSynchronizer);

  changeOrder(order: Order): void {
    const { orderSrv, orderSynchronizer } = this;
    const { id } = order;
    this.open({
      ...order,
      kind: 'ORDER',
      title: 'PHRASE.LABEL_189',
      name: order.id_code,
      states: orderSynchronizer.getAvailableOrderStatus,
      askStates: held(
        () => orderSrv.getAvailableOrderStatus(FOOD_SHOP),
        (states) => orderSynchronizer.setAvailableOrderStatus(states),
      ),
      async save(state: AvailableStatus<OrderProcessingStatus>, comment) {
        await orderSrv.updateOrderStatus(FOOD_SHOP, id, state.name, comment);
        orderSynchronizer.updateOrder(id, 'status_id', state.id);
        orderSynchronizer.updateOrder(id, 'status_name', state.name);
        orderSynchronizer.updateOrder(id, 'status_comment', comment);
      },
    });
  }

  changeItem(order: Order, item: OrderItem): void {
    const { orderSrv, orderSynchronizer } = this;
    const { id, order_id } = item;
    this.open({
      ...item,
      kind: 'ORDER_ITEM',
      title: 'PHRASE.LABEL_187',
      name: `${item.product_title}, ${order.id_code}`,
      states: orderSynchronizer.getAvailableItemStatus,
      askStates: held(
        () => orderSrv.getAvailableItemStatus(FOOD_SHOP),
        (states) => orderSynchronizer.setAvailableItemStatus(states),
      ),
      async save(state: AvailableStatus<ItemProcessingStatus>, comment) {
        await orderSrv.updateItemStatus(FOOD_SHOP, id, state.name, comment);
        const { id: status_id, name: status_name } = state;
        orderSynchronizer.updateItem(order_id, id, { status_id, status_name, status_comment: comment });
      },
    });
  }

  private open(processed: Processed): void {
    const load = () => import('./vn-status-dialog').then((m) => m.VnStatusDialog);
    void this.dialogBoxService.open(load, { processed });
  }
}

/** What comes when nobody waits any more is left out. */
const held =
  <States>(ask: () => Promise<States>, hold: (states: States) => void) =>
  async (left: AbortSignal): Promise<void> => {
    const states = await ask();
    if (!left.aborted) {
      hold(states);
    }
  };
