import { inject } from '@angular/core';

import { savingFiles } from '../../../ui/saving-files';
import { KmxUserReportService, Reportable } from './kmx-user-report-service';

/**
 * Downloads reports of the statistics for the calling component. If a download fails, a toast with the text of `about`
 * shows the reason.
 */
export function savingReports(about: () => string) {
  const kmxUserReportService = inject(KmxUserReportService);
  const { underWay, save } = savingFiles(about);
  return { underWay, save: (wanted: Reportable) => save(() => kmxUserReportService.saveReport(wanted)) };
}
