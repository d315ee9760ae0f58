import { Injectable, signal } from '@angular/core';

import type { Cluster, Organization } from '../../contract/tenant';
import { readStored } from './stored';

export type Theme = 'vontrel' | 'pld' | 'ksr' | 'frandoli';

const CLUSTER = 'clusterInfo';
const ORGANIZATION = 'organizationInfo';

const themes: Record<string, Theme> = { pallido: 'pld', kestrano: 'ksr', frandoli: 'frandoli' };

const readCluster = () => readStored<Cluster>(CLUSTER, { shortname: '' });
const readOrganization = () => readStored<Organization>(ORGANIZATION, {});

/** The current brand and organization, in memory and in local storage. */
@Injectable({ providedIn: 'root' })
export class LocalStorageSrv {
  private readonly currentCluster = signal(readCluster());
  private readonly currentOrganization = signal(readOrganization());

  readonly cluster = this.currentCluster.asReadonly();
  readonly organization = this.currentOrganization.asReadonly();

  /**
   * Reads the stored brand and organization again if this window has no brand: another window may have started a new
   * session.
   */
  recall(): void {
    if (!this.cluster()) {
      this.currentCluster.set(readCluster());
      this.currentOrganization.set(readOrganization());
    }
  }

  /** Called when the session ends, since the next user may belong to another brand. */
  forget(): void {
    this.currentCluster.set(undefined);
    this.currentOrganization.set(undefined);
  }

  setClusterInfo(cluster: Cluster): void {
    localStorage.setItem(CLUSTER, JSON.stringify(cluster));
    this.currentCluster.set(cluster);
  }

  /** Sets brand and organization together, since an organization belongs to one brand. */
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
