import { Injectable, inject } from '@angular/core';

import { BoxSyncService } from '../core/box-sync-service';
import { sameId } from '../core/ids';
import { Streamdatasynch } from '../core/streamdatasynch';
import { PlcsExplSrv } from './plcs-expl-srv';

const NO_PLACES = 601;

/** Asks for the open box anew, once something has told that it is no longer as the page knows it. */
@Injectable({ providedIn: 'root' })
export class BoxRefresh {
  private readonly openBox = inject(BoxSyncService).value;
  private readonly plcsExplSrv = inject(PlcsExplSrv);
  private readonly streamdatasynch = inject(Streamdatasynch);

  /** Changes nothing once the box has been left. */
  async refresh(): Promise<void> {
    const id = this.openBox()?.objid;
    const box = id && (await this.plcsExplSrv.getBox(id).catch(() => undefined));
    if (box && sameId(this.openBox()?.objid, id)) {
      this.streamdatasynch.setMainData(box);
    }
  }
}

/** Whether the service says that a plan has no places left for people. */
export const tellsNoPlaces = (reply: unknown): boolean => Object(reply).error_code === NO_PLACES;
