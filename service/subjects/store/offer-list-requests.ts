/*
 * Answers the read requests for offers. The list is narrowed to the asked box and those below it,
 * turned into records, and then searched and filtered by `listed`, while the other requests return
 * fixed values.
 */
import type { ConfigurableProduct } from '../../../src/contract/store';
import { listed } from '../../requests/lists';
import type { Requests } from '../../requests/serve';
import { boxFor } from '../boxes/asked-box';
import { boxWithId, idsFrom } from '../boxes/tree';
import { courseCategories, foodCategories } from './categories';
import { offers } from './data';
import { shippingCost } from './fees';
import { offerRecord } from './records';

/** Offers of a box, and the categories and delivery costs of all offers. */
export const offerListRequests: Requests = {
  signedIn: {
    'GET context/:boxId/store': ({
      user,
      params,
      query,
    }): { items: ConfigurableProduct[]; total: number } => {
      const boxIds = idsFrom(boxFor(user, params.boxId));
      // The client calls the search text `search`, but `listed` expects `open_search`. The rest of
      // the query is passed on unchanged.
      const { search, ...asked } = query;
      const { rows: items, total } = listed(
        offers.all.filter(({ context_id }) => boxIds.has(context_id)).map(offerRecord),
        { ...asked, open_search: search },
        {
          // Titles in both languages are searched, whatever the user's own language is. An offer
          // may lack one of them, hence the `?.`.
          texts: ({ text, real_context_name }) => [text.it?.title, text.en?.title, real_context_name],
          filters: { cluster: ({ context_id }, id) => boxWithId(context_id)!.cluster_id === Number(id) },
        },
      );
      return { items, total };
    },

    'GET store/categories': () => courseCategories,
    'GET product/categories': () => foodCategories,
    'GET cluster/4/logistics-fee': () => shippingCost,
  },
};
