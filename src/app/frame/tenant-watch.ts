import { Injectable, inject } from '@angular/core';
import { distinctUntilChanged } from 'rxjs';

import { BoxSyncService } from '../core/box-sync-service';
import { TenantChoice } from '../session/tenant-choice';
import { ClusterSynchronizer } from '../stores/cluster-synchronizer';

/**
 * Switches brand and organization when another box opens. Every box belongs to a brand, and some to an organization.
 */
@Injectable({ providedIn: 'root' })
export class TenantWatch {
  constructor() {
    const clusterSynchronizer = inject(ClusterSynchronizer);
    const tenantChoice = inject(TenantChoice);

    let wasInBox = false;

    inject(BoxSyncService)
      .changes.pipe(distinctUntilChanged((former, next) => former?.objid === next?.objid))
      .subscribe((box) => {
        // Nothing changes while no box is open, or if the user reaches the top level above all Oxels without coming
        // from a box.
        if (!box || (!box.objid && !wasInBox)) {
          return;
        }
        wasInBox = box.objid !== '';
        if (wasInBox) {
          const { cluster_id: id, organization_id } = box;
          // If the brand is already known, its colours apply without waiting for a response.
          const brand = clusterSynchronizer.shortNameOf(id);
          tenantChoice.enter(brand, organization_id, clusterSynchronizer.getCluster(id));
        } else {
          tenantChoice.leaveBoxes();
        }
      });
  }
}
