import { Injectable, inject, signal } from '@angular/core';

import type { Cluster, Organization } from '../../contract/tenant';
import { SessionScope } from './session-scope';
import { readStored } from './stored';

export type Theme = 'vontrel' | 'pld' | 'ksr' | 'frandoli';

const CLUSTER = 'clusterInfo';
const ORGANIZATION = 'organizationInfo';

const themes: Record<string, Theme> = { pallido: 'pld', kestrano: 'ksr', frandoli: 'frandoli' };

/** The brand and the customer in whose name the client runs right now, in memory and across reloads. */
@Injectable({ providedIn: 'root' })
export class LocalStorageSrv {
  private readonly currentCluster = signal<Cluster | undefined>(readStored(CLUSTER));
  private readonly currentOrganization = signal<Organization | undefined>(readStored(ORGANIZATION));

  readonly cluster = this.currentCluster.asReadonly();
  readonly organization = this.currentOrganization.asReadonly();

  constructor() {
    inject(SessionScope).join(() => {
      this.currentCluster.set(undefined);
      this.currentOrganization.set(undefined);
    });
  }

  /** After a session of this page has ended, another window may have begun one. */
  recall(): void {
    if (!this.cluster()) {
      this.currentCluster.set(readStored(CLUSTER));
      this.currentOrganization.set(readStored(ORGANIZATION));
    }
  }

  setClusterInfo(cluster: Cluster): void {
    localStorage.setItem(CLUSTER, JSON.stringify(cluster));
    this.currentCluster.set(cluster);
  }

  /** A customer belongs to a brand: nobody sees one without the other. */
  setTenant(cluster: Cluster, organization: Organization | undefined): void {
    this.setClusterInfo(cluster);
    if (organization) {
      localStorage.setItem(ORGANIZATION, JSON.stringify(organization));
    } else {
      localStorage.removeItem(ORGANIZATION);
    }
    this.currentOrganization.set(organization);
  }

  getTheme(shortname: string | undefined): Theme {
    return themes[shortname ?? ''] ?? 'vontrel';
  }
}
