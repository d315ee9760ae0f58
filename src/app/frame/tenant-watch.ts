import { Injectable, inject } from '@angular/core';
import { distinctUntilChanged, pairwise, switchMap } from 'rxjs';

import { BoxSyncService } from '../core/box-sync-service';
import { TenantChoice } from '../session/tenant-choice';
import { ClusterSynchronizer } from '../stores/cluster-synchronizer';

/** Every box belongs to a brand, and some to a customer: the client follows whenever another one opens. */
@Injectable({ providedIn: 'root' })
export class TenantWatch {
  constructor() {
    const clusterSynchronizer = inject(ClusterSynchronizer);
    const tenantChoice = inject(TenantChoice);

    inject(BoxSyncService)
      .changes.pipe(
        distinctUntilChanged((one, other) => one?.objid === other?.objid),
        pairwise(),
        switchMap(async ([left, box]) => {
          // The root belongs to nobody. Who begins there keeps what was chosen before.
          const concerns = box && (box.objid || left);
          const cluster = box?.objid ? await clusterSynchronizer.getCluster(box.cluster_id) : undefined;
          return concerns && { cluster, organizationId: box.organization_id };
        }),
      )
      .subscribe((tenant) => {
        if (tenant) {
          tenantChoice.enter(tenant.cluster, tenant.organizationId);
        }
      });
  }
}
