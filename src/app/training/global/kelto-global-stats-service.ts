import { Injectable, inject } from '@angular/core';

import type { KeltoGlobalRow, KeltoTypeOption } from '../../../contract/training';
import { ListQuery, ListReply, rowsWithDefaults } from '../../core/paged-list';
import { HttpHandler } from '../../session/http-handler';
import { queryStringGenerator } from '../../session/query-string';
import { withDefaults } from '../../session/with-defaults';
import { OpenTrainingIds } from '../open-training-ids';

/**
 * Filters for expiring documents, as named in the URL and by the service. `kelto_type` is the type of the people or
 * things, `doc_cat_type` a category of their documents, and `expiry_on` the first expiry date.
 */
export type GlobalFilters = Partial<Record<'kelto_type' | 'doc_cat_type' | 'expiry_on', string>>;

/** Requests for expiring documents of people and things of all types. */
@Injectable({ providedIn: 'root' })
export class KeltoGlobalStatsService {
  private readonly httpHandler = inject(HttpHandler);
  private readonly appIds = inject(OpenTrainingIds);

  getGlobalStats(page: ListQuery, filters: GlobalFilters): Promise<ListReply<KeltoGlobalRow>> {
    const query = queryStringGenerator({ ...this.appIds.pageQuery(page), ...filters });
    return rowsWithDefaults(this.httpHandler.withLongTimeout.get(`kmxdata/report/global?${query}`), {
      type: '',
      registry_title: '',
      doc_cat_title: '',
      doc_type_title: '',
      expires_on: '',
    });
  }

  async getGlobalStatsFilterOptions(): Promise<readonly KeltoTypeOption[]> {
    const { context_id, app_uid } = this.appIds;
    const query = queryStringGenerator({ env: 'production', context_id, app_uid });
    const options = this.httpHandler.get<{ items: KeltoTypeOption[] }>(
      `kmxdata/report/filter-options/global?${query}`,
    );
    return (await withDefaults(options, { items: [{ list: [{ title: '' }] }] })).items;
  }
}
