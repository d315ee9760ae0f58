import { Injectable, inject } from '@angular/core';

import { BoxSyncService } from '../core/box-sync-service';
import { Streamdatasynch } from '../core/streamdatasynch';
import { isRefused } from '../session/failure-styles';
import { PlcsExplSrv } from './plcs-expl-srv';
import { ScenarioSrv } from './scenario-srv';

const MEMBER_QUOTA_REACHED = 601;

/** Reloads the open box, with the user's rights in it, after a response has shown that its data is stale. */
@Injectable({ providedIn: 'root' })
export class BoxRefresh {
  private readonly openBox = inject(BoxSyncService).value;
  private readonly plcsExplSrv = inject(PlcsExplSrv);
  private readonly scenarioSrv = inject(ScenarioSrv);
  private readonly streamdatasynch = inject(Streamdatasynch);

  /**
   * Requests the open box again, and ignores the response if the user has left the box meanwhile. Resolves to `false` if
   * the service refuses it: the box was deleted, or the user was excluded.
   */
  async refresh(): Promise<boolean> {
    const id = this.openBox()?.objid;
    if (!id) {
      return true;
    }
    try {
      const [box, details] = await Promise.all([
        this.plcsExplSrv.getBox(id),
        this.scenarioSrv.getDetails(id).catch(() => undefined),
      ]);
      if (this.openBox()?.objid === id) {
        this.streamdatasynch.setMainData(box);
        if (details) {
          this.streamdatasynch.setMainDetails(id, details);
        }
      }
      return true;
    } catch (failure) {
      return this.openBox()?.objid !== id || !isRefused(failure);
    }
  }
}

/** Whether a response reports that the plan's limit of members is reached. */
export const isMemberQuotaReached = (reply: unknown): boolean =>
  Object(reply).error_code === MEMBER_QUOTA_REACHED;
