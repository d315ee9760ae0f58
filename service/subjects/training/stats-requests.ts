/*
 * Answers two signed-in requests for training statistics: a page of items with their figures, and
 * one item in detail. Both check the query first, then find the registry asked for, then settle
 * which categories are offered. Those categories bound what statsRow and statsDetail count, so
 * they have to be known before either is called.
 */
import type { EmployeeStatsDetail, EmployeeStatsReply } from '../../../src/contract/training';
import { insistOn } from '../../requests/refusal';
import type { Requests } from '../../requests/serve';
import { registryItemIn } from './asked-ids';
import { PAGED, askedCategories, askedRegistry } from './asked-scope';
import { listedItems } from './listed-items';
import { registryItemWith } from './records';
import { reportToken } from './report-token';
import { statsDetail, statsRow } from './stats';

/** Statistics by item: which documents it has, and which ones it lacks. */
export const statsRequests: Requests = {
  signedIn: {
    'GET kmxdata/report/by-user': ({ user, query }): EmployeeStatsReply => {
      insistOn(query, 'env', 'doc_category_id', ...PAGED);
      const { box, registry } = askedRegistry(user, query);
      const offered = askedCategories(user, box, query.doc_category_id);
      // The same query picks the page of rows and, through expiry_on, the day that the figures
      // refer to.
      const { rows, total } = listedItems(registry, offered, query);
      return {
        data: rows.map((item) => statsRow(offered, item, query.expiry_on)),
        // Further pages aren't counted.
        total: Number(query.page) > 1 ? undefined : total,
        access_token_download: reportToken(user, query.app_uid),
      };
    },

    'GET kmxdata/single-report/by-user/:id': ({ user, params, query }): EmployeeStatsDetail => {
      insistOn(query, 'env', 'place_id', 'doc_category_id');
      const { box, registry } = askedRegistry(user, query);
      const offered = askedCategories(user, box, query.doc_category_id);
      // The id from the path is looked up within the box of the asked registry, not among all
      // items.
      const item = registryItemWith(registryItemIn(box.id, Number(params.id)))!;
      return statsDetail(registry, offered, item, query.expiry_on);
    },
  },
};
