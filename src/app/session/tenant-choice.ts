import { ApplicationRef, Injectable, computed, inject, signal } from '@angular/core';
import { ParamMap } from '@angular/router';

import type { Cluster } from '../../contract/tenant';
import { ClusterSrv, DEFAULT_CLUSTER } from './cluster-srv';
import { LocalStorageSrv } from './local-storage-srv';
import { OrganizationSrv } from './organization-srv';
import { SessionScope } from './session-scope';

/**
 * Keeps brand and customer in line with the address: what its query names, else what was current before,
 * else the default brand. No screen waits for it.
 */
@Injectable({ providedIn: 'root' })
export class TenantChoice {
  private readonly application = inject(ApplicationRef);
  private readonly clusterSrv = inject(ClusterSrv);
  private readonly organizationSrv = inject(OrganizationSrv);
  private readonly localStorageSrv = inject(LocalStorageSrv);

  /** What has been asked for and not yet answered. An answer that is no longer wanted changes nothing. */
  private readonly wantedCluster = signal<string | undefined>(undefined);
  private wantedOrganization?: string;

  /** Short name of the brand to show: the one that is on its way, so that the page changes dress once. */
  readonly brand = computed(() => this.wantedCluster() ?? this.localStorageSrv.cluster()?.shortname);

  constructor() {
    inject(SessionScope).join(() => {
      this.wantedCluster.set(undefined);
      this.wantedOrganization = undefined;
    });
  }

  follow(query: ParamMap): void {
    const named = query.get('cluster');
    const stored = this.localStorageSrv.storedCluster();
    if (named && named === stored?.shortname) {
      this.wantedCluster.set(undefined);
    } else if (named) {
      this.changeCluster(named);
    } else if (!stored && !this.wantedCluster()) {
      this.changeCluster(DEFAULT_CLUSTER);
    }
    this.localStorageSrv.recall();
    void this.followOrganization(query.get('org'));
  }

  /** Takes over what a box belongs to. Whatever was asked for before it is no longer wanted. */
  enter(cluster: Cluster | undefined, organizationId: number | undefined): void {
    if (cluster) {
      this.wantedCluster.set(undefined);
      if (cluster.id !== this.localStorageSrv.cluster()?.id) {
        this.localStorageSrv.setClusterInfo(cluster);
      }
    }
    if (organizationId) {
      void this.followOrganization(String(organizationId));
    } else {
      this.wantedOrganization = undefined;
      if (this.localStorageSrv.organization()) {
        this.localStorageSrv.clearOrganizationInfo();
      }
    }
  }

  private changeCluster(shortname: string): void {
    if (shortname !== this.wantedCluster()) {
      this.wantedOrganization = undefined;
      this.localStorageSrv.clearOrganizationInfo();
      void this.requestCluster(shortname);
    }
  }

  private async requestCluster(shortname: string): Promise<void> {
    this.wantedCluster.set(shortname);
    await this.firstFrame();
    const cluster = await this.clusterSrv.requestClusterInfo(shortname).catch(() => undefined);
    if (shortname !== this.wantedCluster()) {
      return;
    }
    this.wantedCluster.set(undefined);
    if (cluster) {
      this.localStorageSrv.setClusterInfo(cluster);
    } else if (shortname !== DEFAULT_CLUSTER) {
      await this.requestCluster(DEFAULT_CLUSTER);
    }
  }

  /** It does with the brand's name, and comes sooner without these questions beside it. */
  private async firstFrame(): Promise<void> {
    if (this.application.components.length === 0) {
      await this.application.whenStable();
    }
  }

  private async followOrganization(id: string | null): Promise<void> {
    if (!id || id === this.wantedOrganization) {
      return;
    }
    if (id === String(this.localStorageSrv.organization()?.id)) {
      this.wantedOrganization = undefined;
      return;
    }
    this.wantedOrganization = id;
    await this.firstFrame();
    const organization = await this.organizationSrv.requestOrganizationInfo(id);
    if (id !== this.wantedOrganization) {
      return;
    }
    this.wantedOrganization = undefined;
    if (organization && organization.error === undefined) {
      this.localStorageSrv.setOrganizationInfo(organization);
    }
  }
}
