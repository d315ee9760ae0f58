import { Injectable, inject } from '@angular/core';

import type { EmployeeStatsRow } from '../../../../../contract/training';
import { DialogBoxService } from '../../../../ui/dialogs/dialog-box-service';
import { KmxCoursesSynchService } from '../../kmx-courses-synch-service';

/** Shows where one item of the registry stands with the documents of the open category. */
@Injectable({ providedIn: 'root' })
export class PersonCoverage {
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly open = inject(KmxCoursesSynchService);

  /** With a day, "2026-03-05", it tells what is still needed by then. */
  show(row: EmployeeStatsRow, expiryOn?: string): Promise<unknown> {
    const category = this.open.category()!.id;
    const load = () => import('./vn-kmx-employee-stats-dialog').then((m) => m.VnKmxEmployeeStatsDialog);
    return this.dialogBoxService.open(load, { row, category, expiryOn });
  }
}
