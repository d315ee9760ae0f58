import { ChangeDetectionStrategy, Component, inject } from '@angular/core';

import { appAddress } from '../../core/app-address';
import { BoxSyncService } from '../../core/box-sync-service';
import { Broadcaster } from '../../core/broadcaster';
import { mainCreationOf } from '../../core/creations';
import { TranslatePipe } from '../../startup/translate-pipe';
import { ownName } from '../../ui/own-name';
import { VnSummaryRow } from '../vn-summary-row';
import { latestRows } from './latest-rows';
import { VnLatestEvent } from './vn-latest-event';
import { VnLatestFile } from './vn-latest-file';
import { VnLatestPicture } from './vn-latest-picture';
import { VnLatestTask } from './vn-latest-task';

/**
 * Row with the latest tasks, files or pictures, or the next events, in the open box and the contexts below it.
 * `latestRows` defines each row by its tag name.
 */
@Component({
  selector: `
    vn-vontrel-place-summary-tasks, vn-vontrel-place-summary-ridirer-list, vn-vontrel-place-summary-media-list,
    vn-vontrel-place-summary-events-list
  `,
  imports: [TranslatePipe, VnLatestEvent, VnLatestFile, VnLatestPicture, VnLatestTask, VnSummaryRow],
  templateUrl: './vn-latest.html',
  styleUrl: './vn-latest.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnLatest {
  private readonly broadcaster = inject(Broadcaster);
  private readonly openBox = inject(BoxSyncService).value;
  /** Read only once, since the page is created anew for each box. */
  private readonly objid = this.openBox()!.objid;

  protected readonly row = latestRows[ownName()];
  protected readonly list = this.row.list(() => this.objid);
  protected readonly address = appAddress(this.objid, this.row.app.uri);

  protected create(): void {
    this.broadcaster.broadcast('APP_CREATE', { appId: mainCreationOf(this.row.app)! });
  }
}
