import { Injectable, inject } from '@angular/core';

import type { CostReportForm, CostReportRow } from '../../../../contract/reports';
import type { AppPlace } from '../../../core/app-scope';
import { ListQuery, itemsPage } from '../../../core/paged-list';
import { filled } from '../../../session/filled';
import { HttpHandler } from '../../../session/http-handler';
import { path } from '../../../session/path';
import { queryStringGenerator } from '../../../session/query-string';

const ADDRESS = 'morvik/cost-reporting';

/** Defaults for fields that the service may leave out. */
const blankRow = { article: '', production_cost_calculated: '', last_price: '', description: '' };

/** Requests for the production costs and prices of articles. */
@Injectable({ providedIn: 'root' })
export class ReportCostingService {
  private readonly httpHandler = inject(HttpHandler);

  getReport({ by: sort, order, page, perPage: per_page }: ListQuery, { context_id, app_uid }: AppPlace) {
    const query = queryStringGenerator({ context_id, sort, order, page, per_page, app_uid });
    return itemsPage<CostReportRow>(this.httpHandler.get(`morvik/list/cost-reporting?${query}`), blankRow);
  }

  saveCostReportingRow(row: CostReportForm, place: AppPlace): Promise<CostReportRow> {
    return filled(this.httpHandler.post(`${ADDRESS}?${queryOf(place)}`, row), blankRow);
  }

  editCostReportingRow(id: number, row: CostReportForm, place: AppPlace): Promise<CostReportRow> {
    const address = path`morvik/cost-reporting/${id}` + `?${queryOf(place)}`;
    return filled(this.httpHandler.put(address, row), blankRow);
  }

  removeCostReportingRow(id: number, place: AppPlace): Promise<unknown> {
    return this.httpHandler.deleteItem(path`morvik/cost-reporting/${id}` + `?${queryOf(place)}`);
  }
}

const queryOf = ({ context_id, app_uid }: AppPlace): string => queryStringGenerator({ context_id, app_uid });
