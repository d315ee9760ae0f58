/*
 * Answers dashboard requests with figures, and in one case a name, that are computed anew for each
 * request. Where a path has an `:id`, it goes through `boxFor` together with the user, and the
 * resulting box limits what is looked up. Order figures take two stages: `recentOrders` narrows by
 * date and box, then `ordersOf` or `ordersByProvider` narrows by customer or seller, and
 * `orderCount` splits the rest by status.
 */
import type {
  Count,
  GroupCount,
  MessageCount,
  OrderCount,
  ProviderOrderCount,
} from '../../../src/contract/dashboard';
import { wallClock } from '../../clock';
import type { Requests } from '../../requests/serve';
import { boxFor } from '../boxes/asked-box';
import { idsFrom } from '../boxes/tree';
import { groupsOf, peopleOf } from '../groups/membership';
import { invitationsFor } from '../invitations/inviting';
import type { StoredMessage } from '../messages/data';
import { messagesFor } from '../messages/reading';
import { contextsIn, oxelsOf, peopleAround } from '../people/acquaintance';
import { Person, personWithId } from '../people/data';
import { sellersOf } from '../store/sellers';
import { organizationsOf } from '../tenant/data';
import { StoredOrder, orders } from './orders';

/**
 * Applies to orders only. The other figures here are counted without a time limit.
 */
const COUNTED_DAYS = 30;

/** Figures of the dashboards. Each equals the number of rows in the list that it links to. */
export const summaryRequests: Requests = {
  signedIn: {
    'GET summary/places-count': ({ user }) => count(oxelsOf(user)),
    'GET summary/people-count': ({ user }) => count(peopleAround(user)),
    'GET summary/invitations-count': ({ user }) => count(invitationsFor(user)),
    'GET summary/organizations-count': ({ user }) => count(organizationsOf(user)),

    'GET context/:id/summary/contexts-count': ({ user, params }) =>
      count(contextsIn(boxFor(user, params.id).id, user)),
    'GET context/:id/summary/people-count': ({ user, params }) =>
      count(peopleOf([boxFor(user, params.id).id])),
    'GET context/:id/summary/groups-count': ({ user, params }): GroupCount => {
      // Looked up once, so that both figures describe the same list. Inactive groups count in
      // `total` only.
      const groups = groupsOf(boxFor(user, params.id).id);
      return { total: groups.length, active: groups.filter(({ active }) => active).length };
    },
    'GET context/:id/summary/place-owner': ({ user, params }) => {
      const { name, surname } = personWithId(boxFor(user, params.id).owner_id);
      return { owner: `${name} ${surname}` };
    },

    'GET summary/oxel-message-count': ({ user }) => count(messagesFor(user)),
    'GET summary/context-message-count/:id': ({ user, params }) =>
      messageCount(messagesFor(user, boxFor(user, params.id))),

    'GET summary/myorder-count': ({ user }) => ordersOf(user, recentOrders()),
    'GET summary/myorder-count/:id': ({ user, params }) => ordersOf(user, recentOrders(user, params.id)),
    'GET summary/sp-order-count': ({ user }) => ordersByProvider(user, recentOrders()),
    'GET summary/sp-order-count/:id': ({ user, params }) =>
      ordersByProvider(user, recentOrders(user, params.id)),
  },
};

const count = ({ length }: readonly unknown[]): Count => ({ total: length });

/**
 * Replies are not part of `total`: two messages with 3 and 0 replies give a total of 2 and 3
 * replies.
 */
const messageCount = (messages: readonly StoredMessage[]): MessageCount => ({
  total: messages.length,
  replies: messages.reduce((total, { replies }) => total + replies.length, 0),
});

/** Recent orders in a box and below it, or in all boxes. */
function recentOrders(user?: Person, boxId?: string): StoredOrder[] {
  // Stays undefined without a user, which switches the box condition below off.
  const boxes = user && idsFrom(boxFor(user, boxId));
  // The window is 30 × 24 × 3,600,000 = 2,592,000,000 ms. The limit becomes text like
  // `created_on`, so `>=` on strings compares times: an order from 27 days ago counts, one from 38
  // days ago doesn't.
  const since = wallClock(Date.now() - COUNTED_DAYS * 24 * 3600_000);
  return orders().filter((order) => order.created_on >= since && (!boxes || boxes.has(order.boxId)));
}

/**
 * For anna, the recent rows are 5104, 5109, 5111 and 5116, which gives 1 pending and 2 accepted.
 */
const ordersOf = ({ id }: Person, orders: readonly StoredOrder[]): OrderCount =>
  orderCount(orders.filter(({ customerId }) => customerId === id));

/**
 * Starts from the sellers, not the orders, so an approved seller without orders still gets an
 * entry with zeros.
 */
const ordersByProvider = (user: Person, orders: readonly StoredOrder[]): ProviderOrderCount[] =>
  sellersOf(user)
    .filter(({ status }) => status === 'APPROVED')
    .map(({ id, profile }) => ({
      providerId: id,
      providerName: profile.title,
      stats: orderCount(orders.filter(({ providerId }) => providerId === id)),
    }));

/**
 * Rejected orders are in neither figure, so the two may add up to less than the number of orders
 * passed in.
 */
const orderCount = (orders: readonly StoredOrder[]): OrderCount => ({
  PEND: orders.filter(({ status }) => status === 'PEND').length,
  ACPT: orders.filter(({ status }) => status === 'ACPT').length,
});
