/*
 * Reads and changes the orders of one store over its API, and checks that the order lists, the
 * state lists and the histories agree. Three small readers fetch data for a signed-in caller, and
 * the tests send their changes with PUT and then read again through the same helpers. Refusals
 * arrive as ordinary answers with an error text, so they are compared like data. The steps within
 * a test build on each other: what was read before a change is the measure for what is read after
 * it.
 */
import type { AvailableStatus, Order, OrderHistoryEntry } from '../src/contract/orders';
import { Caller, test } from './callers';
import { expect } from './fixtures';

const refused = { error: expect.any(String) };

const ordersFor = (caller: Caller, path = 'cluster/4'): Promise<Order[]> =>
  caller.ask('GET', `v2/store/${path}/orders`);

const statesOf = (caller: Caller, kind: 'order' | 'item'): Promise<AvailableStatus[]> =>
  caller.ask('GET', `v2/store/${kind}-processing/available-status?cluster_id=4`);

const historyOf = (caller: Caller, { id }: Order): Promise<OrderHistoryEntry[]> =>
  caller.ask('GET', `v2/store/order/${id}/processing-history`);

test('the seed data has an order in every state, with a matching history', async ({ signedIn }) => {
  const irene = await signedIn('irene');
  const orders = await ordersFor(irene);
  // The cluster and provider 61 must list the same orders in the same order, while provider 62
  // gets an empty list and no error.
  expect(await ordersFor(irene, 'provider/61')).toEqual(orders);
  expect(await ordersFor(irene, 'provider/62')).toEqual([]);
  const [orderStates, itemStates] = [await statesOf(irene, 'order'), await statesOf(irene, 'item')];
  const orderStatesInUse = orders.map(({ status_id: id, status_name: name }) => ({ id, name }));
  // The direction matters: each available state must occur among the orders, whereas several
  // orders may share one state.
  expect(orderStatesInUse).toEqual(expect.arrayContaining(orderStates));
  const itemStatesInUse = orders.flatMap(({ items }) => items).map(({ status_name }) => status_name);
  expect(itemStatesInUse).toEqual(expect.arrayContaining(itemStates.map(({ name }) => name)));

  for (const order of orders) {
    const history = await historyOf(irene, order);
    // The last entry has to mirror the order's present state, so a history runs from oldest to
    // newest.
    expect(history.at(-1)).toMatchObject({ status: order.status_name, comment: order.status_comment });
    const days = history.map(({ created_on }) => created_on);
    // Sorting works in place, so without the copy the list would be compared with itself and the
    // check would pass in any order.
    expect(days).toEqual([...days].sort());
  }
  // Swedish dates are written like 2026-03-05. The time zone decides the day near midnight: 23:30
  // UTC is already tomorrow in Rome.
  const today = new Date().toLocaleDateString('sv', { timeZone: 'Europe/Rome' });
  const due: Order[] = await irene.ask('GET', `v2/store/cluster/4/orders?ed=${today}`);
  expect(due.map(({ status_name }) => status_name)).toEqual(['READY_FOR_TRANSIT', 'IN_TRANSIT']);
});

test("changing an order's state adds it to the history with its comment", async ({ signedIn }) => {
  const anna = await signedIn('anna');
  const [order] = await ordersFor(anna);
  const before = await historyOf(anna, order);
  const step = { cluster_id: 4, action: 'IN_PREPARATION', status_comment: 'Con i guanti' };
  await anna.ask('PUT', `v2/store/process-order/${order.id}`, step);
  const history = await historyOf(anna, order);
  // Without its last entry the history must equal the old one, so the change adds exactly one
  // entry and rewrites none.
  expect(history.slice(0, -1)).toEqual(before);
  expect(history.at(-1)).toMatchObject({ status: 'IN_PREPARATION', comment: 'Con i guanti' });

  const [item, other] = order.items;
  const packed = { cluster_id: 4, action: 'ITEM_PACKAGED' };
  await anna.ask('PUT', `v2/store/process-item/${item.id}`, packed);
  const [now] = await ordersFor(anna);
  expect(now).toMatchObject({ status_name: 'IN_PREPARATION', status_comment: 'Con i guanti' });
  // Packing one item must leave the second item, and the state and comment of the order itself, as
  // they were.
  expect(now.items).toEqual([expect.objectContaining({ id: item.id, status_name: 'ITEM_PACKAGED' }), other]);

  for (const path of [`process-order/${order.id}`, `process-item/${item.id}`]) {
    const unknown = { cluster_id: 4, action: 'EATEN' };
    expect(await anna.ask('PUT', `v2/store/${path}`, unknown), path).toEqual(refused);
  }
});

test('customers see only their own orders, and only sellers can change them', async ({ signedIn }) => {
  const [anna, bruno, carla] = [await signedIn('anna'), await signedIn('bruno'), await signedIn('carla')];
  const [own, ...others]: Order[] = await bruno.ask('GET', 'v2/store/my-orders?cluster_id=4');
  expect(others).toEqual([]);
  expect(await ordersFor(anna)).toContainEqual(own);
  expect(await historyOf(bruno, own)).toHaveLength(5);
  expect(await historyOf(carla, own)).toEqual(refused);

  for (const [method, path, action] of [
    ['GET', 'cluster/4/orders'],
    ['GET', 'provider/61/orders'],
    ['PUT', `process-order/${own.id}`, 'CANCELLED'],
    ['PUT', `process-item/${own.items[0].id}`, 'ITEM_CANCELLED'],
  ]) {
    // The GET rows have no third element, so `action` is undefined and no body is sent with them.
    const change = action && { cluster_id: 4, action };
    expect(await bruno.ask(method, `v2/store/${path}`, change || undefined), path).toEqual(refused);
  }
  // The seller still sees the identical order, so the refused changes left no trace.
  expect(await ordersFor(anna)).toContainEqual(own);
});
