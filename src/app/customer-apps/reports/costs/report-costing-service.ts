/*
 * Reads, creates, changes and deletes cost rows over HTTP. Each request carries the context and
 * app ids that the caller passes in, so a list can go on working with its own ids whatever is
 * open. Rows that come back are completed from `rowDefaults`.
 */
import { Injectable, inject } from '@angular/core';

import type { CostReportForm, CostReportRow } from '../../../../contract/reports';
import type { AppIds } from '../../../core/open-app-ids';
import { ListQuery, itemsPage } from '../../../core/paged-list';
import { HttpHandler } from '../../../session/http-handler';
import { path } from '../../../session/path';
import { queryStringGenerator } from '../../../session/query-string';
import { withDefaults } from '../../../session/with-defaults';

/**
 * Used only for creating a row. The list has a different path, and changing or deleting writes the
 * path out with the id.
 */
const ADDRESS = 'morvik/cost-reporting';

/** Defaults for fields that the service may leave out. */
const rowDefaults = {
  article: '',
  production_cost_calculated: '',
  production_cost_from_gamma: String,
  last_price: '',
  diff: String,
  diff_percentage: String,
  margin: String,
  description: '',
};

/**
 * Requests for the production costs and prices of articles. They go to the main service, not to the Morvik server, although
 * their paths begin with `morvik`.
 */
@Injectable({ providedIn: 'root' })
export class ReportCostingService {
  private readonly httpHandler = inject(HttpHandler);

  getReport({ by: sort, order, page, perPage: per_page }: ListQuery, { context_id, app_uid }: AppIds) {
    // The property names become the parameter names, hence the renaming above: `by: 'id'` and
    // `perPage: 40` are sent as `sort` and `per_page`.
    const query = queryStringGenerator({ context_id, sort, order, page, per_page, app_uid });
    return itemsPage<CostReportRow>(this.httpHandler.get(`morvik/list/cost-reporting?${query}`), rowDefaults);
  }

  /** Creates a row. */
  saveCostReportingRow(row: CostReportForm, appIds: AppIds): Promise<CostReportRow> {
    return withDefaults(this.httpHandler.post(`${ADDRESS}?${queryOf(appIds)}`, row), rowDefaults);
  }

  editCostReportingRow(id: number, row: CostReportForm, appIds: AppIds): Promise<CostReportRow> {
    // Only the id goes through the `path` tag. The query string is already complete and is
    // appended afterwards.
    const address = path`morvik/cost-reporting/${id}` + `?${queryOf(appIds)}`;
    return withDefaults(this.httpHandler.put(address, row), rowDefaults);
  }

  removeCostReportingRow(id: number, appIds: AppIds): Promise<unknown> {
    return this.httpHandler.deleteItem(path`morvik/cost-reporting/${id}` + `?${queryOf(appIds)}`);
  }
}

const queryOf = ({ context_id, app_uid }: AppIds): string => queryStringGenerator({ context_id, app_uid });
