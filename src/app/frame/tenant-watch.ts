import { Injectable, inject } from '@angular/core';
import { distinctUntilChanged, switchMap } from 'rxjs';

import { BoxSyncService } from '../core/box-sync-service';
import { TenantChoice } from '../session/tenant-choice';
import { ClusterSynchronizer } from '../stores/cluster-synchronizer';

/** Every box belongs to a brand, and some to a customer: the client follows whenever another one opens. */
@Injectable({ providedIn: 'root' })
export class TenantWatch {
  constructor() {
    const clusterSynchronizer = inject(ClusterSynchronizer);
    const tenantChoice = inject(TenantChoice);

    let wasInBox = false;

    inject(BoxSyncService)
      .changes.pipe(
        distinctUntilChanged((one, other) => one?.objid === other?.objid),
        switchMap(async (box) => {
          // The root belongs to nobody. Who begins there keeps what was chosen before.
          if (!box || (!box.objid && !wasInBox)) {
            return undefined;
          }
          wasInBox = box.objid !== '';
          if (!wasInBox) {
            return () => tenantChoice.leaveBoxes();
          }
          const cluster = await clusterSynchronizer.getCluster(box.cluster_id);
          return () => tenantChoice.enter(cluster, box.organization_id);
        }),
      )
      .subscribe((change) => change?.());
  }
}
