import { Injectable, inject } from '@angular/core';

import type { MorvikJob } from '../../../contract/morvik';
import { DialogBoxService } from '../../ui/dialogs/dialog-box-service';
import { MorvikSrv } from './morvik-srv';

/**
 * What the dialog of a job is opened for: to change a job, or to create one for a machine (`new-machine`) or an
 * operator (`new-user`).
 */
export type JobTask =
  | { readonly kind: 'change'; readonly id: string }
  | { readonly kind: 'new-machine'; readonly stationId: string }
  | {
      readonly kind: 'new-user';
      readonly stationId?: string;
      readonly userId?: string;
      /** Barcode of the order. */
      readonly barcode?: string;
    }
  /** Opened from the list of jobs. There, the form always has a start and an end instead of a single time. */
  | { readonly kind: 'change-in-list'; readonly id: string }
  | { readonly kind: 'new-in-list' };

/** A job in any list. Each list shows other fields. */
export type ListedJob = Pick<MorvikJob, 'id'> & Partial<MorvikJob>;

/** Opens the dialog of a job above the current page. Changes are announced by `MorvikEvents`. */
@Injectable({ providedIn: 'root' })
export class MorvikEditDetailCtrl {
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly morvikSrv = inject(MorvikSrv);

  showJobDetails(job: ListedJob): Promise<void> {
    return this.open({ kind: 'change', id: job.id }, job);
  }

  newJobDetails(stationId: string): Promise<void> {
    return this.open({ kind: 'new-machine', stationId });
  }

  newJobDetailsForUser(stationId?: string, userId?: string, barcode?: string): Promise<void> {
    return this.open({ kind: 'new-user', stationId, userId, barcode });
  }

  /** `listed` is the job as the page shows it. Its names aren't loaded again. */
  async open(task: JobTask, listed?: ListedJob): Promise<void> {
    const load = () => import('./job-dialogs/vn-morvik-job').then((m) => m.VnMorvikJob);
    await this.dialogBoxService.open(load, { task, listed, morvik: this.morvikSrv.copy() });
  }
}
