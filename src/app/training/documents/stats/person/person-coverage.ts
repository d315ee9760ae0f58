import { Injectable, inject } from '@angular/core';

import type { EmployeeStatsRow } from '../../../../../contract/training';
import { DialogBoxService } from '../../../../ui/dialogs/dialog-box-service';

/** Opens the dialog that shows which documents a person or thing has and lacks. */
@Injectable({ providedIn: 'root' })
export class PersonCoverage {
  private readonly dialogBoxService = inject(DialogBoxService);

  /** With `expiryOn`, such as "2026-03-05", documents that expire by that day count as missing. */
  show(row: EmployeeStatsRow, category: number, expiryOn?: string): Promise<unknown> {
    const load = () => import('./vn-kmx-employee-stats-dialog').then((m) => m.VnKmxEmployeeStatsDialog);
    return this.dialogBoxService.open(load, { row, category, expiryOn });
  }
}
