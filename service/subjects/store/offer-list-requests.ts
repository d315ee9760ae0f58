import type { ConfigurableProduct, StoreCategory, StoreShippingCost } from '../../../src/contract/store';
import { listed } from '../../requests/lists';
import type { Requests } from '../../requests/serve';
import { boxFor } from '../boxes/asked-box';
import { idsFrom } from '../boxes/tree';
import { offers } from './data';
import { offerRecord } from './records';

/** What is offered in a box, and the kinds of offers that there are. */
export const offerListRequests: Requests = {
  signedIn: {
    'GET context/:boxId/store': ({
      user,
      params,
      query,
    }): { items: ConfigurableProduct[]; total: number } => {
      const boxIds = idsFrom(boxFor(user, params.boxId));
      const { page, per_page, search } = query;
      const { rows: items, total } = listed(
        offers.all.filter(({ context_id }) => boxIds.has(context_id)).map(offerRecord),
        { page, per_page, open_search: search },
        { texts: ({ text, real_context_name }) => [text.it?.title, text.en?.title, real_context_name] },
      );
      return { items, total };
    },

    'GET store/categories': () => courseCategories,
    'GET product/categories': () => foodCategories,
    'GET cluster/4/logistics-fee': () => shippingCost,
  },
};

export const courseCategories: readonly StoreCategory[] = [
  { id: 1, name: 'Course' },
  { id: 2, name: 'Event' },
  { id: 13, name: 'Call' },
  { id: 14, name: 'Membership' },
  { id: 15, name: 'Exam' },
];

const foodCategories: readonly StoreCategory[] = [
  { id: 31, name: 'Frutta e verdura', marketing_fee: 8 },
  { id: 32, name: 'Olio e conserve', marketing_fee: 10 },
  { id: 33, name: 'Formaggi', marketing_fee: 10 },
  { id: 34, name: 'Pane e farine' },
];

const shippingCost: StoreShippingCost = { minimum_cost: 590, cost_per_m3: 9500, cost_per_kg: 45 };
