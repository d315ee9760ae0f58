/*
 * Asks the service for the shop of the open box and for pages of its coverage table. Both methods
 * read the ids from `OpenTrainingIds` when they are called, not when the service is created, and
 * put them into the address and the query. Each answer then passes through a helper that gets a
 * set of fallback values.
 */
import { Injectable, inject } from '@angular/core';

import type { Shop, ShopCoverageRow } from '../../../contract/training';
import { ListQuery, itemsPage } from '../../core/paged-list';
import { HttpHandler } from '../../session/http-handler';
import { path } from '../../session/path';
import { queryStringGenerator } from '../../session/query-string';
import { withDefaults } from '../../session/with-defaults';
import { OpenTrainingIds } from '../open-training-ids';

/** Requests for the shop that a box represents, and for how many of its employees have each type of document. */
@Injectable({ providedIn: 'root' })
export class KmxShopService {
  private readonly httpHandler = inject(HttpHandler);
  private readonly appIds = inject(OpenTrainingIds);

  getShopByContextId(): Promise<Pick<Shop, 'ref_id' | 'title'>> {
    const { context_id, app_uid } = this.appIds;
    const query = queryStringGenerator({ env: 'production', context_id, app_uid });
    // The query is joined on outside the `path` template, so the tag handles only the id and never
    // the finished query string.
    return withDefaults(this.httpHandler.get(path`kmxdata/${context_id}/shop` + `?${query}`), {
      ref_id: '',
      title: '',
    });
  }

  getShopCoverageByContextId(
    query: ListQuery,
  ): Promise<{ data: readonly ShopCoverageRow[]; total?: number }> {
    const queryString = queryStringGenerator(this.appIds.pageQuery(query));
    const address = path`kmxdata/${this.appIds.context_id}/shop-coverage` + `?${queryString}`;
    // `total_users` has no fallback here, so the table supplies its own when it counts the
    // employees.
    return itemsPage<ShopCoverageRow>(this.httpHandler.withLongTimeout.get(address), {
      title: '',
      shop_ref_id: '',
      actual_coverage_perc: 0,
      actual_coverage_count: 0,
      updates: [0],
    });
  }
}
