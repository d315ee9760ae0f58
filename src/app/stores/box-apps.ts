import { Injectable, inject } from '@angular/core';

import type { BoxBase } from '../../contract/boxes';
import type { AppRecord } from '../core/app-record';
import { WidgetMetadataService } from '../core/widget-metadata-service';
import { ClusterSynchronizer } from './cluster-synchronizer';

export interface AppsOfBox {
  /** Apps for the box itself, such as its dashboard and its people. */
  basic: readonly AppRecord[];
  /** Apps for content that is sent with messages, such as media and notes. */
  content: readonly AppRecord[];
  /** Customer-specific apps that are enabled in this box only. */
  extra: readonly AppRecord[];
}

/** Determines which apps a box offers, depending on its brand and its `extra_apps`. */
@Injectable({ providedIn: 'root' })
export class BoxApps {
  private readonly clusterSynchronizer = inject(ClusterSynchronizer);
  private readonly widgetMetadataService = inject(WidgetMetadataService);

  of({ cluster_id, extra_apps = [] }: Pick<BoxBase, 'cluster_id' | 'extra_apps'>): AppsOfBox {
    const cluster = this.clusterSynchronizer.shortNameOf(cluster_id);
    const { box_basic, box_message } = this.widgetMetadataService.getGroupedApps(cluster);
    const extra = this.widgetMetadataService.getExtraApps(extra_apps);
    return { basic: box_basic, content: box_message, extra };
  }
}
