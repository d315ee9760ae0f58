/*
 * Lists the orders of the food shop and moves orders and their items from one state to the next.
 * Buyers see their own orders, while `mayProcess` decides who handles the others. Both changes
 * follow the same path: `processedOrder` finds the order and checks the user, `stepIn` checks the
 * wanted state, and then the order is replaced in `orders`. The state of an order is the last
 * entry of its history, whereas an item carries only its current state.
 */
import type { AvailableStatus, Order, OrderHistoryEntry } from '../../../src/contract/orders';
import { wallClock } from '../../clock';
import { refuse } from '../../requests/refusal';
import type { Requests, SignedInAsk } from '../../requests/serve';
import { boxes } from '../boxes/data';
import { boxWithId } from '../boxes/tree';
import { mayEdit } from '../groups/membership';
import type { Person } from '../people/data';
import { FOOD_SHOP } from './categories';
import { itemStates, orderStates } from './order-states';
import { StoredOrder, orderRecord, orders } from './orders';
import { sellersOf } from './sellers';

/** Orders of the food shop, and the state of their delivery. */
export const orderRequests: Requests = {
  signedIn: {
    'GET v2/store/my-orders': ({ user, query }): Order[] =>
      soldIn(query.cluster_id)
        .filter(({ buyer }) => buyer === user.id)
        .map(orderRecord),

    'GET v2/store/provider/:id/orders': ({ user, params, query }): Order[] => {
      // The seller is searched among those the user acts for, so the id in the path gives no
      // access by itself.
      const { id } = sellersOf(user).find((seller) => seller.id === Number(params.id)) ?? refuseProcessing();
      return dueOn(
        query.ed,
        orders.all.filter(({ seller }) => seller === id),
      );
    },

    'GET v2/store/cluster/:id/orders': ({ user, params, query }): Order[] => {
      // This only decides between a refusal and a list. Someone who acts for any seller or may
      // edit any box of the shop gets an answer, which is then cut down to the orders that
      // `mayProcess` allows and may be empty.
      const isShopkeeper =
        sellersOf(user).length > 0 ||
        boxes.all.some((box) => box.cluster_id === FOOD_SHOP && mayEdit(user, box));
      return isShopkeeper
        ? dueOn(
            query.ed,
            soldIn(params.id).filter((order) => mayProcess(user, order)),
          )
        : refuseProcessing();
    },

    'GET v2/store/order-processing/available-status': ({ query }) => statesIn(query.cluster_id, orderStates),
    'GET v2/store/item-processing/available-status': ({ query }) => statesIn(query.cluster_id, itemStates),

    'GET v2/store/order/:id/processing-history': ({ user, params }): readonly OrderHistoryEntry[] => {
      const order = orderWith(({ id }) => id === Number(params.id));
      // The buyer may follow the history too, although buyers can't change the state.
      return order.buyer === user.id || mayProcess(user, order) ? order.history : refuseProcessing();
    },

    'PUT v2/store/process-order/:id': (ask) => {
      const order = processedOrder(ask, ({ id }) => id === Number(ask.params.id));
      const { id, name, comment } = stepIn(ask, orderStates);
      // The new step must go to the end, because `orderRecord` takes the current state from the
      // last entry and the date of creation from the first.
      const step = { status_id: id, status: name, created_on: wallClock(Date.now()), comment };
      orders.change(order, { history: [...order.history, step] });
    },

    'PUT v2/store/process-item/:id': (ask) => {
      const isMeant = ({ id }: { id: number }) => id === Number(ask.params.id);
      // The path holds the id of an item, not of an order. The first order that contains it is
      // taken, so item ids have to be unique across all orders.
      const order = processedOrder(ask, ({ items }) => items.some(isMeant));
      const { id: status_id, name: status_name, comment: status_comment } = stepIn(ask, itemStates);
      orders.change(order, {
        items: order.items.map((item) =>
          isMeant(item) ? { ...item, status_id, status_name, status_comment } : item,
        ),
      });
    },
  },
};

/**
 * All stored orders belong to one cluster. For another cluster, or a missing id, the list is empty
 * instead of refused.
 */
const soldIn = (clusterId: unknown) => (Number(clusterId) === FOOD_SHOP ? orders.all : []);

const statesIn = <Name>(clusterId: unknown, states: readonly AvailableStatus<Name>[]) =>
  Number(clusterId) === FOOD_SHOP ? states : [];

/**
 * Without a day all orders pass. Otherwise the text must equal `due` exactly, as in "2026-12-31".
 */
const dueOn = (day: string | undefined, sold: readonly StoredOrder[]): Order[] =>
  sold.filter(({ due }) => !day || due === day).map(orderRecord);

/**
 * Orders are processed by the people who act for the seller, and by administrators of the box where they were placed.
 */
const mayProcess = (user: Person, { seller, boxId }: StoredOrder): boolean =>
  sellersOf(user).some(({ id }) => id === seller) || mayEdit(user, boxWithId(boxId)!);

const refuseProcessing = () =>
  refuse(
    'Solo chi vende o amministra il negozio può gestire questi ordini.',
    'Only the seller or an administrator of the shop can manage these orders.',
  );

const orderWith = (isMeant: (order: StoredOrder) => boolean): StoredOrder =>
  orders.all.find(isMeant) ?? refuse('Questo ordine non esiste.', "This order doesn't exist.");

/**
 * The user is checked before the callers read the wanted state, so someone without the right gets
 * that refusal even if the state is wrong as well.
 */
function processedOrder({ user }: SignedInAsk, isMeant: (order: StoredOrder) => boolean): StoredOrder {
  const order = orderWith(isMeant);
  return mayProcess(user, order) ? order : refuseProcessing();
}

/**
 * The cluster comes from the body here. With any other cluster than the food shop there are no
 * states to choose from, so the action is refused. A missing comment becomes an empty text.
 */
function stepIn<Name>({ fields }: SignedInAsk, states: readonly AvailableStatus<Name>[]) {
  const state =
    statesIn(fields.cluster_id, states).find(({ name }) => name === fields.action) ??
    refuse('Scegli uno degli stati disponibili.', 'Choose one of the available statuses.');
  return { ...state, comment: String(fields.status_comment ?? '') };
}
