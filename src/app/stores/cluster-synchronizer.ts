import { Injectable, computed, inject, signal } from '@angular/core';

import type { Cluster } from '../../contract/tenant';
import { ClusterSrv } from '../session/cluster-srv';

/** Built-in brands by id. Those that the service sends are merged into them. */
const builtIn: Record<string, Cluster> = {
  1: { id: 1, shortname: 'vontrel', title: 'Vontrel', image: '' },
  2: { id: 2, shortname: 'kestrano', title: 'Kestrano', image: '' },
  3: { id: 3, shortname: 'pallido', title: 'Pallido', image: '' },
  4: { id: 4, shortname: 'frandoli', title: 'Frandoli', image: '' },
};

/** All brands of the service. */
@Injectable({ providedIn: 'root' })
export class ClusterSynchronizer {
  private readonly clusterSrv = inject(ClusterSrv);
  private readonly told = signal<Record<string, Cluster>>({});
  private readonly clusters = computed<Record<string, Cluster | undefined>>(() => ({
    ...builtIn,
    ...this.told(),
  }));

  /** The built-in brands, updated and completed by those of the service once `load` has finished. */
  readonly list = computed(() => Object.values(this.clusters()).filter((cluster) => cluster !== undefined));

  /** Returns `undefined` for a brand that hasn't been loaded yet, so that no screen has to wait for a request. */
  shortNameOf(id = 0): string | undefined {
    return this.clusters()[id]?.shortname;
  }

  async getCluster(id: number): Promise<Cluster | undefined> {
    await this.load();
    return this.clusters()[id];
  }

  async load(): Promise<void> {
    if (Object.keys(this.told()).length === 0) {
      this.told.set(await this.clusterSrv.requestClusterList().catch(() => ({})));
    }
  }
}
