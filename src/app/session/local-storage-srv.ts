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

  /** What another window of this browser may have changed since. */
  storedCluster(): Cluster | undefined {
    return readStored(CLUSTER);
  }

  /** After a session of this page has ended, another window may have begun one. */
  recall(): void {
    const cluster = this.cluster() ? undefined : this.storedCluster();
    if (cluster) {
      this.setClusterInfo(cluster);
    }
    const organization = this.organization() ? undefined : readStored<Organization>(ORGANIZATION);
    if (organization) {
      this.setOrganizationInfo(organization);
    }
  }

  setClusterInfo(cluster: Cluster): void {
    localStorage.setItem(CLUSTER, JSON.stringify(cluster));
    this.currentCluster.set(cluster);
  }

  setOrganizationInfo(organization: Organization): void {
    localStorage.setItem(ORGANIZATION, JSON.stringify(organization));
    this.currentOrganization.set(organization);
  }

  clearOrganizationInfo(): void {
    localStorage.removeItem(ORGANIZATION);
    this.currentOrganization.set(undefined);
  }

  getTheme(shortname: string | undefined): Theme {
    return themes[shortname ?? ''] ?? 'vontrel';
  }
}
