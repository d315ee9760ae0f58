import { inject } from '@angular/core';

import { savingFiles } from '../../../ui/saving-files';
import { KmxUserReportService, Reportable } from './kmx-user-report-service';

/** Lets a view download reports of the statistics. `about` names the view in the notice of a failure. */
export function savingReports(about: () => string) {
  const kmxUserReportService = inject(KmxUserReportService);
  const { underWay, save } = savingFiles(about);
  return { underWay, save: (wanted: Reportable) => save(() => kmxUserReportService.saveReport(wanted)) };
}
