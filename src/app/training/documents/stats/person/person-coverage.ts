import { Injectable, inject } from '@angular/core';

import type { EmployeeStatsRow } from '../../../../../contract/training';
import { DialogBoxService } from '../../../../ui/dialogs/dialog-box-service';

/** Shows where one item of the registry stands with the documents of a category. */
@Injectable({ providedIn: 'root' })
export class PersonCoverage {
  private readonly dialogBoxService = inject(DialogBoxService);

  /** With a day, "2026-03-05", it tells what is still needed by then. */
  show(row: EmployeeStatsRow, category: number, expiryOn?: string): Promise<unknown> {
    const load = () => import('./vn-kmx-employee-stats-dialog').then((m) => m.VnKmxEmployeeStatsDialog);
    return this.dialogBoxService.open(load, { row, category, expiryOn });
  }
}
