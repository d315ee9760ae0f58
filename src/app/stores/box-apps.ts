import { Injectable, inject } from '@angular/core';

import type { BoxBase } from '../../contract/boxes';
import type { AppRecord } from '../core/app-record';
import { WidgetMetadataService } from '../core/widget-metadata-service';
import { ClusterSynchronizer } from './cluster-synchronizer';

export interface AppsOfBox {
  /** Always at hand. */
  basic: readonly AppRecord[];
  /** What the box holds. */
  content: readonly AppRecord[];
  /** Switched on for this box alone. */
  extra: readonly AppRecord[];
}

/** Which apps a box offers, as its brand and its customer have it. */
@Injectable({ providedIn: 'root' })
export class BoxApps {
  private readonly clusterSynchronizer = inject(ClusterSynchronizer);
  private readonly widgetMetadataService = inject(WidgetMetadataService);

  of({ cluster_id, extra_apps }: Pick<BoxBase, 'cluster_id' | 'extra_apps'>): AppsOfBox {
    const cluster = this.clusterSynchronizer.shortNameOf(cluster_id);
    const { box_basic, box_message } = this.widgetMetadataService.getGroupedApps(cluster);
    const extra = this.widgetMetadataService.getExtraApps(extra_apps);
    return { basic: box_basic, content: box_message, extra };
  }
}
