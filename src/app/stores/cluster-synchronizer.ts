import { Injectable, computed, inject, signal } from '@angular/core';

import type { Cluster } from '../../contract/tenant';
import { merged } from '../core/merged';
import { ClusterSrv } from '../session/cluster-srv';

/** Built-in brands. Those that the service sends are merged into them. */
const builtIn: readonly Cluster[] = [
  { id: 1, shortname: 'vontrel', title: 'Vontrel', image: '' },
  { id: 2, shortname: 'kestrano', title: 'Kestrano', image: '' },
  { id: 3, shortname: 'pallido', title: 'Pallido', image: '' },
  { id: 4, shortname: 'frandoli', title: 'Frandoli', image: '' },
];

/** All brands of the service. */
@Injectable({ providedIn: 'root' })
export class ClusterSynchronizer {
  private readonly clusterSrv = inject(ClusterSrv);
  private readonly told = signal<readonly Cluster[]>([]);

  /** The built-in brands, updated and completed by those of the service once `load` has finished. */
  readonly list = computed(() => merged(builtIn, this.told(), (_, cluster) => cluster));

  /** Returns `undefined` for a brand that hasn't been loaded yet, so that no screen has to wait for a request. */
  shortNameOf(id = 0): string | undefined {
    return this.find(id)?.shortname;
  }

  async getCluster(id: number): Promise<Cluster | undefined> {
    await this.load();
    return this.find(id);
  }

  async load(): Promise<void> {
    if (this.told().length === 0) {
      this.told.set(await this.clusterSrv.requestClusterList().catch(() => []));
    }
  }

  private find(id: number): Cluster | undefined {
    return this.list().find((cluster) => cluster.id === id);
  }
}
