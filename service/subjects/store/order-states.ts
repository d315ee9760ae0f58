import type {
  AvailableStatus,
  ItemProcessingStatus,
  OrderProcessingStatus,
} from '../../../src/contract/orders';

const numbered = <Name>(first: number, names: readonly Name[]): AvailableStatus<Name>[] =>
  names.map((name, index) => ({ id: first + index, name }));

/** First the regular states in their order, then problems with the delivery, then the final states. */
export const orderStates = numbered<OrderProcessingStatus>(1, [
  'CREATED',
  'IN_PREPARATION',
  'READY_FOR_TRANSIT',
  'IN_TRANSIT',
  'DELIVERED',
  'UNDELIVERED',
  'REFUSED',
  'OUR_FAULT',
  'USER_NOT_PRESENT',
  'CLOSED',
  'CANCELLED',
]);

export const itemStates = numbered<ItemProcessingStatus>(21, [
  'ITEM_CREATED',
  'ITEM_DELIVERED_TO_CO',
  'ITEM_PACKAGED',
  'ITEM_NOT_AVAILABLE',
  'ITEM_CANCELLED',
]);

/** Some old orders contain items in this state. It can't be chosen any more. */
const CLOSED: AvailableStatus<ItemProcessingStatus> = { id: 26, name: 'CLOSED' };

const idOf = <Name>(states: readonly AvailableStatus<Name>[], wanted: Name): number =>
  states.find(({ name }) => name === wanted)!.id;

export const orderStateId = (name: OrderProcessingStatus): number => idOf(orderStates, name);
export const itemStateId = (name: ItemProcessingStatus): number => idOf([...itemStates, CLOSED], name);
