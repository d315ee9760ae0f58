import { Injectable, inject } from '@angular/core';
import { distinctUntilChanged } from 'rxjs';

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
      .changes.pipe(distinctUntilChanged((one, other) => one?.objid === other?.objid))
      .subscribe((box) => {
        // The root belongs to nobody. Who begins there keeps what was chosen before.
        if (!box || (!box.objid && !wasInBox)) {
          return;
        }
        wasInBox = box.objid !== '';
        if (wasInBox) {
          const { cluster_id: id, organization_id } = box;
          // The colours of a brand that the client knows wait for no answer.
          const brand = clusterSynchronizer.shortNameOf(id);
          tenantChoice.enter(brand, organization_id, clusterSynchronizer.getCluster(id));
        } else {
          tenantChoice.leaveBoxes();
        }
      });
  }
}
