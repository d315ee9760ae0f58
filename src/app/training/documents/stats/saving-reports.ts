import { Signal, inject } from '@angular/core';

import { Sending } from '../../../core/sending';
import { ToasterService } from '../../../ui/toaster-service';
import { KmxUserReportService, Reportable } from './kmx-user-report-service';

interface SavingReports {
  readonly underWay: Signal<boolean>;
  save(wanted: Reportable): void;
}

/** For views that offer a sheet of who has and lacks what in a category. A toast tells what became of it. */
export function savingReports(about: () => string): SavingReports {
  const kmxUserReportService = inject(KmxUserReportService);
  const toasterService = inject(ToasterService);
  const saving = new Sending(({ error }) => toasterService.failed(about(), error));
  return {
    underWay: saving.underWay,
    save: (wanted) =>
      void saving.run(async () => {
        const name = await kmxUserReportService.saveReport(wanted);
        if (name) {
          toasterService.done('MISC.SAVED', name);
        }
      }),
  };
}
