import { Injectable, inject } from '@angular/core';

import type { EmployeeStatsDetail } from '../../../../contract/training';
import { HttpHandler } from '../../../session/http-handler';
import { path } from '../../../session/path';
import { queryStringGenerator } from '../../../session/query-string';
import { TrainingScope } from '../../training-scope';

/** Who has which documents, and who lacks some. */
@Injectable({ providedIn: 'root' })
export class KmxUserReportService {
  private readonly httpHandler = inject(HttpHandler);
  private readonly scope = inject(TrainingScope);

  /** With a day it tells what is still needed by then. */
  getUserStats(userId: number, doc_category_id: number, expiry_on?: string): Promise<EmployeeStatsDetail> {
    const { context_id, place_id, app_uid } = this.scope;
    const query = queryStringGenerator({
      env: 'production',
      context_id,
      place_id,
      doc_category_id,
      app_uid,
      ...(expiry_on && { expiry_on }),
    });
    return this.httpHandler.get(path`kmxdata/single-report/by-user/${userId}` + `?${query}`);
  }
}
