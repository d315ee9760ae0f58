import { Injectable, computed, inject } from '@angular/core';

import type { Cluster } from '../../contract/tenant';
import { ClusterSrv } from '../session/cluster-srv';
import { sessionSignal } from '../session/session-scope';

/** What the client knows of the brands by itself. */
const known: Record<string, Cluster> = {
  1: { id: 1, shortname: 'vontrel', title: 'Vontrel', image: '' },
  2: { id: 2, shortname: 'kestrano', title: 'Kestrano', image: '' },
  3: { id: 3, shortname: 'pallido', title: 'Pallido', image: '' },
  4: { id: 4, shortname: 'frandoli', title: 'Frandoli', image: '' },
};

/** The brands that the service runs. */
@Injectable({ providedIn: 'root' })
export class ClusterSynchronizer {
  private readonly clusterSrv = inject(ClusterSrv);
  private readonly told = sessionSignal<Record<string, Cluster>>({});
  private readonly clusters = computed<Record<string, Cluster | undefined>>(() => ({
    ...known,
    ...this.told(),
  }));

  /** What the client knows by itself, and more once the service has told. */
  readonly list = computed(() => Object.values(this.clusters()).filter((cluster) => cluster !== undefined));

  /** Answers from memory, so that no screen has to wait for it. */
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
