import { Injectable, inject } from '@angular/core';

import { CDownloadService } from '../../../core/downloads/c-download-service';
import { MorvikServer } from '../../../core/morvik-server';
import { path } from '../../../session/path';
import { queryStringGenerator } from '../../../session/query-string';
import { ENVIRONMENT_GLOBALS } from '../../../startup/environment-globals';

export type ReportMode = 'daily' | 'monthly';

/** Downloads a report of the leak tests of a day or of its month. */
@Injectable({ providedIn: 'root' })
export class QualityReports {
  private readonly cDownloadService = inject(CDownloadService);
  private readonly morvikServer = inject(MorvikServer);
  private readonly settings = inject(ENVIRONMENT_GLOBALS).MORVIK;

  /** Returns the name of the saved file, or `undefined` on a phone, where the system browser opens the report. */
  save(day: string, mode: ReportMode): Promise<string | undefined> {
    const isMonthly = mode === 'monthly';
    // A browser may open this URL, and can't sign the request. The URL contains the token of the box instead.
    const query = queryStringGenerator({
      env: this.settings.env,
      get_access_token: this.morvikServer.token,
      ...(isMonthly && { monthly: 'YES' }),
    });
    const report = path`list/jobs/quality-test/${day}/report-download` + `?${query}`;
    const filename = `quality-test-${isMonthly ? day.slice(0, 7) : day}`;
    return this.cDownloadService.downloadReport(report, filename, this.settings.url);
  }
}
