import { Signal, inject } from '@angular/core';

import { Sending } from '../../../core/sending';
import { ToasterService } from '../../../ui/toaster-service';
import { KmxCoursesSynchService } from '../kmx-courses-synch-service';
import { KmxUserReportService } from './kmx-user-report-service';
import type { AskedSearch } from './stats-search';

interface SavingReports {
  readonly underWay: Signal<boolean>;
  /** `token` came with a list, and opens the report. */
  save(search: AskedSearch, token: string): void;
}

/** For views that offer a sheet of who has and lacks what in the open category. A toast tells what became of it. */
export function savingReports(about: () => string): SavingReports {
  const kmxUserReportService = inject(KmxUserReportService);
  const open = inject(KmxCoursesSynchService);
  const toasterService = inject(ToasterService);
  const saving = new Sending(({ error }) => toasterService.failed(about(), error));
  return {
    underWay: saving.underWay,
    save: (search, token) =>
      void saving.run(async () => {
        const name = await kmxUserReportService.saveReport(search, open.category()!.id, token);
        if (name) {
          toasterService.done('MISC.SAVED', name);
        }
      }),
  };
}
