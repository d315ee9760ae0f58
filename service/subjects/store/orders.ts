import type { Order, OrderHistoryEntry, OrderItem } from '../../../src/contract/orders';
import { Rows } from '../../data/rows';
import { firstOrders } from './first-data/orders';

/** An order in the food shop. Its items keep the title and the price at which they were bought. */
export interface StoredOrder {
  readonly id: number;
  readonly buyer: number;
  readonly seller: number;
  /** Id of the box in which the order was placed. */
  readonly boxId: number;
  /** Day of the delivery, such as "2026-12-31". */
  readonly due: string;
  readonly items: readonly OrderItem[];
  /** All states so far. The last one is the current state, and there is always at least one. */
  readonly history: readonly OrderHistoryEntry[];
}

/** Newest first. */
export const orders = new Rows<StoredOrder>(firstOrders);

export function orderRecord({ id, items, history }: StoredOrder): Order {
  const [{ created_on }] = history;
  const { status_id, status, comment } = history.at(-1)!;
  const paid = items.reduce((sum, { unit_price, qty }) => sum + unit_price * qty, 0) / 100;
  return {
    id,
    id_code: `F-${id}`,
    product_name: items[0].product_title,
    created_on,
    paid_on: created_on,
    total_amount: paid,
    final_paid_amount: paid,
    paid_amount: paid,
    is_paid: '1',
    is_bank_transfer: false,
    has_published_invoice: 0,
    requires_invoice: false,
    status: 'ACPT',
    status_id,
    status_name: status,
    status_comment: comment,
    items: [...items],
  };
}
