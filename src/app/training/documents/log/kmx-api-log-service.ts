import { Injectable, inject } from '@angular/core';

import type { ApiLogEntry } from '../../../../contract/training';
import type { ListQuery } from '../../../core/paged-list';
import { HttpHandler } from '../../../session/http-handler';
import { queryStringGenerator } from '../../../session/query-string';
import { withDefaults } from '../../../session/with-defaults';
import { OpenTrainingIds } from '../../open-training-ids';

interface ApiLogReply {
  error_log: { items: ApiLogEntry[]; total?: number };
}

/** Requests the log of people who are missing in the registry although an external system has sent their data. */
@Injectable({ providedIn: 'root' })
export class KmxApiLogService {
  private readonly httpHandler = inject(HttpHandler);
  private readonly appIds = inject(OpenTrainingIds);

  /** Returns a page of the log, which covers all categories. */
  getAPILogs(query: ListQuery): Promise<ApiLogReply> {
    const queryString = queryStringGenerator(this.appIds.pageQuery(query));
    return withDefaults(this.httpHandler.get(`kmxdata/courses-api-log?${queryString}`), {
      error_log: {
        items: [{ created_on: '', json_output: [{ first_name: '', last_name: '', cf: '' }] }],
        total: Number,
      },
    });
  }
}
