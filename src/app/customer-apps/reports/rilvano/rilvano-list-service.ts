import { Injectable, inject } from '@angular/core';

import type { RilvanoRecord } from '../../../../contract/machines';
import type { Identified } from '../../../core/merged';
import { OpenAppIds } from '../../../core/open-app-ids';
import { ItemsPage, ListQuery, ListReply, itemsPage } from '../../../core/paged-list';
import { HttpHandler } from '../../../session/http-handler';
import { path } from '../../../session/path';
import { queryStringGenerator } from '../../../session/query-string';
import type { Defaults } from '../../../session/with-defaults';
import { numbered } from '../../../ui/table/numbered';

/** Types of the fields that a record may lack. */
const recordDefaults: Defaults<RilvanoRecord> = {
  DATA_FINE: String,
  COD_ALLARME: String,
  DESCRIZIONE: String,
  COD_FERMO: String,
  MATRICOLA: String,
  TEMPO_FER: String,
};

export type RilvanoList = 'production' | 'alarm' | 'stop';
/** Rows use their position in the list as `id`, since two machines may send records with the same number. */
export type RilvanoRow = RilvanoRecord & Identified;

/** Requests for what the production line "Rilvano" has reported on a day. */
@Injectable({ providedIn: 'root' })
export class RilvanoListService {
  private readonly httpHandler = inject(HttpHandler);
  private readonly appIds = inject(OpenAppIds);

  async getNodeDetail(
    list: RilvanoList,
    { by: sort, order, page, perPage: per_page }: ListQuery,
    init_date: string,
  ): Promise<ListReply<RilvanoRow>> {
    const { context_id, app_uid } = this.appIds;
    const query = queryStringGenerator({ context_id, sort, order, page, per_page, app_uid, init_date });
    const address = path`morvik/rilvano/list/${list}` + `?${query}`;
    const { data, total } = await itemsPage(
      this.httpHandler.get<ItemsPage<RilvanoRecord>>(address),
      recordDefaults,
    );
    return { data: numbered(data), total };
  }
}
