import { ApplicationRef, Injectable, computed, inject, signal } from '@angular/core';
import { ParamMap, Params } from '@angular/router';

import type { Cluster } from '../../contract/tenant';
import { ClusterSrv, DEFAULT_CLUSTER } from './cluster-srv';
import type { RequestFailure } from './failure-styles';
import { LocalStorageSrv } from './local-storage-srv';
import { OrganizationSrv } from './organization-srv';
import { SessionScope } from './session-scope';
import { SAME_PAGE, StateRouter } from './state-router';

/** What an address or a box asks for until the service has answered. The page has its colours at once. */
interface Change {
  brand: string;
  organization?: number;
}

/**
 * The brand and the customer in whose name the client runs. Both change together, once the service has answered: by the
 * address, by the box that opens, or by the user's own choice. The newest change wins.
 */
@Injectable({ providedIn: 'root' })
export class TenantChoice {
  private readonly application = inject(ApplicationRef);
  private readonly clusterSrv = inject(ClusterSrv);
  private readonly organizationSrv = inject(OrganizationSrv);
  private readonly localStorageSrv = inject(LocalStorageSrv);
  private readonly stateRouter = inject(StateRouter);

  private readonly change = signal<Change | undefined>(undefined);
  /** The newest wish of the user, which changes nothing before the service has answered. */
  private wish?: object;
  private namesOrganization = false;

  /** Short name of the brand to show: the one that is on its way, so that the page changes its colours once. */
  readonly brand = computed(() => this.change()?.brand ?? this.localStorageSrv.cluster()?.shortname);

  /** The customer's, likewise. */
  readonly organizationId = computed(() => {
    const change = this.change();
    return change ? change.organization : this.localStorageSrv.organization()?.id;
  });

  /** The service has not answered yet. */
  readonly isUnderWay = computed(() => this.change() !== undefined);

  constructor() {
    inject(SessionScope).join(() => this.change.set(undefined));
  }

  /** No screen waits for it. An address that names neither leaves what was current, or begins with the default brand. */
  follow(query: ParamMap): void {
    this.localStorageSrv.recall();
    const organization = Number(query.get('org')) || undefined;
    this.namesOrganization = organization !== undefined;
    const named = query.get('cluster');
    if (named || organization || !this.brand()) {
      void this.turnTo(named, organization);
    }
  }

  /** Takes over what a box belongs to. */
  enter(
    brand: string | undefined,
    organizationId: number | undefined,
    cluster: Promise<Cluster | undefined>,
  ): void {
    void this.turnTo(brand, organizationId || undefined, cluster);
  }

  /** Back at the root, which belongs to nobody: the customer of the last box is gone, unless the address names one. */
  leaveBoxes(): void {
    if (!this.namesOrganization) {
      void this.turnTo(undefined, undefined);
    }
  }

  /**
   * What the user has chosen, and the address with it. Rejects with a `RequestFailure` when the service refuses: then all
   * stays as it is. `left` ends when nobody waits for it any more.
   */
  async choose(cluster: Cluster, organizationId: number | undefined, left: AbortSignal): Promise<void> {
    const wish = (this.wish = {});
    if (cluster.shortname === this.brand() && organizationId === this.organizationId()) {
      return;
    }
    const from = this.stateRouter.place;
    const organization = organizationId
      ? await this.organizationSrv.requestOrganizationInfo(organizationId)
      : undefined;
    // Who has gone on to a box still sees this page until that has come.
    if (this.wish !== wish || left.aborted || this.stateRouter.place !== from) {
      return;
    }
    if (this.isAway()) {
      // Home follows its address, and the browser's way back leads to what was left.
      const queryParams = { cluster: cluster.shortname, org: organizationId };
      await this.stateRouter.go('vontrelApp', {}, { queryParams });
      return;
    }
    await this.nameHere();
    this.change.set(undefined);
    this.localStorageSrv.setTenant(cluster, organization);
    await this.stateRouter.go('vontrelApp', {}, { queryParams: this.names(), info: SAME_PAGE });
  }

  /** The address of the user's home names the present tenant too: the browser's way back then leads to it. */
  async nameHere(): Promise<void> {
    if (!this.isAway()) {
      const queryParams = this.names();
      await this.stateRouter.go('vontrelApp', {}, { queryParams, replaceUrl: true, info: SAME_PAGE });
    }
  }

  /** In a box, or in an app of the user's own. */
  private isAway(): boolean {
    return !!this.stateRouter.current?.startsWith('vontrelApp.');
  }

  private names(): Params {
    return { cluster: this.brand(), org: this.organizationId() };
  }

  /** The brand stays where none is named. */
  private async turnTo(
    named: string | null | undefined,
    organization: number | undefined,
    known?: Promise<Cluster | undefined>,
  ): Promise<void> {
    this.wish = undefined;
    const brand = named || this.brand() || DEFAULT_CLUSTER;
    const present = this.localStorageSrv.cluster();
    const presentOrganization = this.localStorageSrv.organization();
    if (present?.shortname === brand && presentOrganization?.id === organization) {
      this.change.set(undefined);
      // Another window may have left its own in the browser.
      this.localStorageSrv.setTenant(present, presentOrganization);
      return;
    }
    const underWay = this.change();
    if (underWay?.brand === brand && underWay.organization === organization) {
      return;
    }
    const change: Change = { brand, organization };
    this.change.set(change);
    await this.firstFrame();
    const [cluster, owner] = await Promise.all([
      known ?? (present?.shortname === brand ? present : this.requestCluster(brand)),
      organization && this.organizationSrv.requestOrganizationInfo(organization).catch(() => undefined),
    ]);
    if (this.change() !== change) {
      return;
    }
    this.change.set(undefined);
    if (cluster) {
      this.localStorageSrv.setTenant(cluster, (cluster.shortname === brand && owner) || undefined);
    }
    const isAsNamed = this.brand() === brand && this.organizationId() === organization;
    if (!isAsNamed && this.brand() && this.stateRouter.current === 'vontrelApp') {
      await this.nameHere();
    }
  }

  /** The default one where the service knows no such brand. Without an answer what is shown stays, if there is any. */
  private requestCluster(shortname: string): Promise<Cluster | undefined> {
    return this.clusterSrv.requestClusterInfo(shortname).catch((failure: RequestFailure) => {
      const stays = failure.unanswered && this.localStorageSrv.cluster();
      return stays || shortname === DEFAULT_CLUSTER ? undefined : this.requestCluster(DEFAULT_CLUSTER);
    });
  }

  /** It does with the brand's name, and comes sooner without these questions beside it. */
  private async firstFrame(): Promise<void> {
    if (this.application.components.length === 0) {
      await this.application.whenStable();
    }
  }
}
