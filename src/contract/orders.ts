import type { Bit } from './basics';

export type OrderProcessingStatus =
  | 'CREATED'
  | 'IN_PREPARATION'
  | 'READY_FOR_TRANSIT'
  | 'IN_TRANSIT'
  | 'DELIVERED'
  | 'UNDELIVERED'
  | 'REFUSED'
  | 'OUR_FAULT'
  | 'USER_NOT_PRESENT'
  | 'CLOSED'
  | 'CANCELLED';

export type ItemProcessingStatus =
  | 'ITEM_CREATED'
  | 'ITEM_DELIVERED_TO_CO'
  | 'ITEM_NOT_AVAILABLE'
  | 'ITEM_PACKAGED'
  | 'ITEM_CANCELLED'
  | 'CLOSED';

/** A status that the user may set. */
export interface AvailableStatus<Name = OrderProcessingStatus | ItemProcessingStatus> {
  id: number;
  name: Name;
}

export interface OrderItem {
  id: number;
  order_id: number;
  product_title: string;
  provider_title: string;
  provider_display_name?: string;
  /** Cents. */
  unit_price: number;
  qty: number;
  status_id: number;
  /** Absent if the item has no status yet. */
  status_name?: ItemProcessingStatus;
  /** Comment on the last status change. */
  status_comment?: string;
}

/** An order of products of the food shop. */
export interface Order {
  id: number;
  id_code: string;
  product_name: string;
  created_on?: string;
  paid_on?: string;
  total_amount: number;
  final_paid_amount: number;
  paid_amount: number;
  is_paid: Bit;
  is_bank_transfer: false | { gateway_transaction_status: string };
  has_published_invoice: 0 | 1;
  requires_invoice: boolean;
  status: string;
  status_id: number;
  status_name: OrderProcessingStatus;
  /** Comment on the last status change. */
  status_comment?: string;
  items: OrderItem[];
}

export interface OrderHistoryEntry {
  status_id: number;
  status: OrderProcessingStatus;
  created_on: string;
  comment?: string;
}
