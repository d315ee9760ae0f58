import type { ConfigurableProduct, StoreShippingCost } from '../../../src/contract/store';
import { listed } from '../../requests/lists';
import type { Requests } from '../../requests/serve';
import { boxFor } from '../boxes/asked-box';
import { idsFrom } from '../boxes/tree';
import { courseCategories, foodCategories } from './categories';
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

const shippingCost: StoreShippingCost = { minimum_cost: 590, cost_per_m3: 9500, cost_per_kg: 45 };
