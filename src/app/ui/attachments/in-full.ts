import { Injectable, inject } from '@angular/core';

import type { Attachment } from '../../../contract/attachments';
import { BoxSyncService } from '../../core/box-sync-service';
import { Broadcaster } from '../../core/broadcaster';
import { viewedAs } from './viewer-request';

/** Opens an item of the open box, or of a context inside of it, in the viewer. */
@Injectable({ providedIn: 'root' })
export class InFull {
  private readonly box = inject(BoxSyncService).value;
  private readonly broadcaster = inject(Broadcaster);

  show({ id, type }: { id: number; type: Exclude<Attachment['type'], 'planner'> }): void {
    const objid = Number(this.box()?.objid);
    this.broadcaster.broadcast('TOGGLE_IMAGE_DISPLAY', { objid, id, type: viewedAs(type) });
  }
}
