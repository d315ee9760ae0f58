import { Injectable, inject } from '@angular/core';

import type { ApiLogEntry } from '../../../../contract/training';
import type { ListQuery } from '../../../core/paged-list';
import { filled } from '../../../session/filled';
import { HttpHandler } from '../../../session/http-handler';
import { queryStringGenerator } from '../../../session/query-string';
import { TrainingScope } from '../../training-scope';

interface ApiLogReply {
  error_log: { items: ApiLogEntry[]; total?: number };
}

/** Requests the log of people who are missing in the registry although an external system has sent their data. */
@Injectable({ providedIn: 'root' })
export class KmxApiLogService {
  private readonly httpHandler = inject(HttpHandler);
  private readonly scope = inject(TrainingScope);

  /** Returns a page of the log, which covers all categories. */
  getAPILogs(query: ListQuery): Promise<ApiLogReply> {
    const queryString = queryStringGenerator(this.scope.pageQuery(query));
    return filled(this.httpHandler.get(`kmxdata/courses-api-log?${queryString}`), {
      error_log: {
        items: [{ created_on: '', json_output: [{ first_name: '', last_name: '', cf: '' }] }],
        total: Number,
      },
    });
  }
}
