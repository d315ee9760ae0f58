import { Injectable, inject } from '@angular/core';

import type { MorvikJob } from '../../../contract/morvik';
import { DialogBoxService } from '../../ui/dialogs/dialog-box-service';
import { focusBeside } from '../../ui/focus-beside';
import { MorvikSrv } from './morvik-srv';

/** What the dialog of a job is opened for. */
export type JobTask =
  | { readonly kind: 'change'; readonly id: string }
  | { readonly kind: 'new-machine'; readonly stationId: string }
  | {
      readonly kind: 'new-user';
      readonly stationId?: string;
      readonly userId?: string;
      /** Of its order. */
      readonly barcode?: string;
    }
  /** From the list of jobs, where more can be told of them. */
  | { readonly kind: 'change-in-list'; readonly id: string }
  | { readonly kind: 'new-in-list' };

/** Opens the dialog of a job, above whatever is open. What it changes `MorvikEvents` tells. */
@Injectable({ providedIn: 'root' })
export class MorvikEditDetailCtrl {
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly morvikSrv = inject(MorvikSrv);

  showJobDetails({ id }: Pick<MorvikJob, 'id'>): Promise<void> {
    return this.open({ kind: 'change', id });
  }

  newJobDetails(stationId: string): Promise<void> {
    return this.open({ kind: 'new-machine', stationId });
  }

  newJobDetailsForUser(stationId?: string, userId?: string, barcode?: string): Promise<void> {
    return this.open({ kind: 'new-user', stationId, userId, barcode });
  }

  async open(task: JobTask): Promise<void> {
    // The button that led here may be gone afterwards.
    const goOn = focusBeside();
    const load = () => import('./job-dialogs/vn-morvik-job').then((m) => m.VnMorvikJob);
    await this.dialogBoxService.open(load, { task, morvik: this.morvikSrv.hold() });
    await goOn();
  }
}
