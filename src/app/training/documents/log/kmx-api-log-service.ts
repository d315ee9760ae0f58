import { Injectable, inject } from '@angular/core';

import type { ApiLogEntry } from '../../../../contract/training';
import type { ListQuery } from '../../../core/paged-list';
import { HttpHandler } from '../../../session/http-handler';
import { queryStringGenerator } from '../../../session/query-string';
import { TrainingScope } from '../../training-scope';

interface ApiLogReply {
  error_log: { items: ApiLogEntry[]; total: number };
}

/** Whom outside interfaces have named, though the registry of the open box doesn't know them. */
@Injectable({ providedIn: 'root' })
export class KmxApiLogService {
  private readonly httpHandler = inject(HttpHandler);
  private readonly scope = inject(TrainingScope);

  /** It is the same for every category. */
  getAPILogs({ by: sort, order, page, perPage: per_page }: ListQuery): Promise<ApiLogReply> {
    const { context_id, app_uid } = this.scope;
    const query = queryStringGenerator({
      env: 'production',
      context_id,
      sort,
      order,
      page,
      per_page,
      app_uid,
    });
    return this.httpHandler.get(`kmxdata/courses-api-log?${query}`);
  }
}
