import { Injectable, inject } from '@angular/core';

import type { Cluster } from '../../contract/records';
import { ClusterSrv } from '../session/cluster-srv';
import { sessionSignal } from '../session/session-scope';

/** What the client knows of the brands by itself. */
const known: Record<number, string> = { 1: 'vontrel', 2: 'kestrano', 3: 'pallido', 4: 'frandoli' };

/** The brands that the service runs. */
@Injectable({ providedIn: 'root' })
export class ClusterSynchronizer {
  private readonly clusterSrv = inject(ClusterSrv);
  private readonly clusters = sessionSignal<Record<string, Cluster> | undefined>(undefined);

  /** Answers from memory, so that no screen has to wait for it. */
  shortNameOf(id: number | undefined): string | undefined {
    return id ? (this.clusters()?.[id]?.shortname ?? known[id]) : undefined;
  }

  async getCluster(id: number): Promise<Cluster | undefined> {
    const clusters = this.clusters() ?? (await this.clusterSrv.requestClusterList().catch(() => undefined));
    this.clusters.set(clusters);
    return clusters?.[id];
  }
}
