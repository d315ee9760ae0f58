import { Injectable, inject } from '@angular/core';

import type { Attachment } from '../../../contract/attachments';
import { BoxSyncService } from '../../core/box-sync-service';
import { Broadcaster } from '../../core/broadcaster';
import { viewedAs } from './viewer-request';

interface Shown {
  id: number;
  type: Exclude<Attachment['type'], 'planner'>;
  /** Id of the item's own box. Needed only if no box is open. */
  objid?: number;
}

/** Opens an item of the open box, or of a context inside of it, in the viewer. */
@Injectable({ providedIn: 'root' })
export class InFull {
  private readonly box = inject(BoxSyncService).value;
  private readonly broadcaster = inject(Broadcaster);

  show({ id, type, objid }: Shown): void {
    const box = this.box()?.objid || objid;
    this.broadcaster.broadcast('TOGGLE_IMAGE_DISPLAY', { objid: box, id, type: viewedAs(type) });
  }
}
