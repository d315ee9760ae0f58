import { inject } from '@angular/core';

import { savingFiles } from '../../../ui/saving-files';
import { KmxUserReportService, Reportable } from './kmx-user-report-service';

/** For views that offer a sheet of who has and lacks what in a category. */
export function savingReports(about: () => string) {
  const kmxUserReportService = inject(KmxUserReportService);
  const { underWay, save } = savingFiles(about);
  return { underWay, save: (wanted: Reportable) => save(() => kmxUserReportService.saveReport(wanted)) };
}
