import { Injectable, inject } from '@angular/core';

import { BoxSyncService } from '../core/box-sync-service';
import { Streamdatasynch } from '../core/streamdatasynch';
import { PlcsExplSrv } from './plcs-expl-srv';

const MEMBER_QUOTA_REACHED = 601;

/** Reloads the open box after a response has shown that its data is stale. */
@Injectable({ providedIn: 'root' })
export class BoxRefresh {
  private readonly openBox = inject(BoxSyncService).value;
  private readonly plcsExplSrv = inject(PlcsExplSrv);
  private readonly streamdatasynch = inject(Streamdatasynch);

  /** Requests the open box again, and ignores the response if the user has left the box meanwhile. */
  async refresh(): Promise<void> {
    const id = this.openBox()?.objid;
    const box = id && (await this.plcsExplSrv.getBox(id).catch(() => undefined));
    if (box && this.openBox()?.objid === id) {
      this.streamdatasynch.setMainData(box);
    }
  }
}

/** Whether a response reports that the plan's limit of members is reached. */
export const isMemberQuotaReached = (reply: unknown): boolean =>
  Object(reply).error_code === MEMBER_QUOTA_REACHED;
