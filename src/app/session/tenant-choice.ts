import { ApplicationRef, Injectable, computed, inject, signal } from '@angular/core';
import { ParamMap, Params } from '@angular/router';

import type { Cluster } from '../../contract/tenant';
import { ClusterSrv, DEFAULT_CLUSTER } from './cluster-srv';
import type { RequestFailure } from './failure-styles';
import { LocalStorageSrv } from './local-storage-srv';
import { OrganizationSrv } from './organization-srv';
import { SessionEvents } from './session-events';
import { SAME_PAGE, StateRouter } from './state-router';

/** A brand and an organization that are still loading. The page already uses the colours of `brand`. */
interface PendingTenant {
  brand: string;
  organization?: number;
}

/**
 * The current brand and organization. Both change together: by the URL, by the box that opens, or when the user selects
 * them. The latest change wins.
 */
@Injectable({ providedIn: 'root' })
export class TenantChoice {
  private readonly application = inject(ApplicationRef);
  private readonly clusterSrv = inject(ClusterSrv);
  private readonly organizationSrv = inject(OrganizationSrv);
  private readonly localStorageSrv = inject(LocalStorageSrv);
  private readonly stateRouter = inject(StateRouter);

  private readonly change = signal<PendingTenant | undefined>(undefined);
  /** Identifies the user's latest selection, so that responses to earlier selections are ignored. */
  private wish?: object;
  private namesOrganization = false;

  /** Short name of the brand to show. Includes a brand that is still loading, so that the colours change only once. */
  readonly brand = computed(() => this.change()?.brand ?? this.localStorageSrv.cluster()?.shortname);

  /** Id of the current organization, including one that is still loading. */
  readonly organizationId = computed(() => {
    const change = this.change();
    return change ? change.organization : this.localStorageSrv.organization()?.id;
  });

  /** Whether the page is switching to another brand or organization, which is still loading. */
  readonly isUnderWay = computed(() => this.change() !== undefined);

  constructor() {
    // A late response would store the user's organization for the next user.
    inject(SessionEvents)
      .on('ended')
      .subscribe(() => this.change.set(undefined));
  }

  /**
   * Applies the query parameters `cluster` and `org` of a URL, without making its screen wait. If both are missing, the
   * current brand and organization stay; at the start, the default brand is used.
   */
  follow(query: ParamMap): void {
    this.localStorageSrv.recall();
    const organization = Number(query.get('org')) || undefined;
    this.namesOrganization = organization !== undefined;
    const named = query.get('cluster');
    if (named || organization || !this.brand()) {
      void this.turnTo(named, organization);
    }
  }

  /** Switches to the brand and organization of a box. */
  enter(
    brand: string | undefined,
    organizationId: number | undefined,
    cluster: Promise<Cluster | undefined>,
  ): void {
    void this.turnTo(brand, organizationId || undefined, cluster);
  }

  /** Called when the user returns from a box to their home. Clears the organization, unless the URL names one. */
  leaveBoxes(): void {
    if (!this.namesOrganization) {
      void this.turnTo(undefined, undefined);
    }
  }

  /**
   * Switches to the brand and organization that the user selected, and updates the URL. Rejects with a `RequestFailure`
   * if the service refuses; nothing has changed then. Aborting `abortSignal` cancels the switch.
   */
  async choose(
    cluster: Cluster,
    organizationId: number | undefined,
    abortSignal: AbortSignal,
  ): Promise<void> {
    const wish = (this.wish = {});
    if (cluster.shortname === this.brand() && organizationId === this.organizationId()) {
      return;
    }
    const from = this.stateRouter.place;
    const organization = organizationId
      ? await this.organizationSrv.requestOrganizationInfo(organizationId)
      : undefined;
    // Stop if the user has opened a box meanwhile. That changes `place` first, and aborts `abortSignal` only when the
    // box has loaded.
    if (this.wish !== wish || abortSignal.aborted || this.stateRouter.place !== from) {
      return;
    }
    if (this.isAway()) {
      // The user's home applies these parameters itself. Navigating there lets Back return to the current page.
      const queryParams = { cluster: cluster.shortname, org: organizationId };
      await this.stateRouter.go('vontrelApp', {}, { queryParams });
      return;
    }
    await this.nameHere();
    this.change.set(undefined);
    this.localStorageSrv.setTenant(cluster, organization);
    await this.stateRouter.go('vontrelApp', {}, { queryParams: this.names(), info: SAME_PAGE });
  }

  /** Writes the current brand and organization into the URL of the user's home, so that Back restores them. */
  async nameHere(): Promise<void> {
    if (!this.isAway()) {
      const queryParams = this.names();
      await this.stateRouter.go('vontrelApp', {}, { queryParams, replaceUrl: true, info: SAME_PAGE });
    }
  }

  /** Whether a box or one of the user's own apps is open instead of the user's home. */
  private isAway(): boolean {
    return !!this.stateRouter.current?.startsWith('vontrelApp.');
  }

  private names(): Params {
    return { cluster: this.brand(), org: this.organizationId() };
  }

  /** Loads and applies a brand and an organization. Without `named`, the brand stays the same. */
  private async turnTo(
    named: string | null | undefined,
    organization: number | undefined,
    known?: Promise<Cluster | undefined>,
  ): Promise<void> {
    this.wish = undefined;
    const brand = named || this.brand() || DEFAULT_CLUSTER;
    const current = this.localStorageSrv.cluster();
    const currentOrganization = this.localStorageSrv.organization();
    if (current?.shortname === brand && currentOrganization?.id === organization) {
      this.change.set(undefined);
      // Another window may have replaced the stored brand and organization, so store those of this window again.
      this.localStorageSrv.setTenant(current, currentOrganization);
      return;
    }
    const pending = this.change();
    if (pending?.brand === brand && pending.organization === organization) {
      return;
    }
    const change: PendingTenant = { brand, organization };
    this.change.set(change);
    await this.firstFrame();
    const [cluster, loadedOrganization] = await Promise.all([
      known ?? (current?.shortname === brand ? current : this.requestCluster(brand)),
      organization && this.organizationSrv.requestOrganizationInfo(organization).catch(() => undefined),
    ]);
    if (this.change() !== change) {
      return;
    }
    this.change.set(undefined);
    if (cluster) {
      this.localStorageSrv.setTenant(
        cluster,
        (cluster.shortname === brand && loadedOrganization) || undefined,
      );
    }
    const isAsNamed = this.brand() === brand && this.organizationId() === organization;
    if (!isAsNamed && this.brand() && this.stateRouter.current === 'vontrelApp') {
      await this.nameHere();
    }
  }

  /**
   * Loads a brand, or the default brand if the service doesn't know `shortname`. Without a response, the current brand
   * stays, if there is one.
   */
  private requestCluster(shortname: string): Promise<Cluster | undefined> {
    return this.clusterSrv.requestClusterInfo(shortname).catch((failure: RequestFailure) => {
      const stays = failure.unanswered && this.localStorageSrv.cluster();
      return stays || shortname === DEFAULT_CLUSTER ? undefined : this.requestCluster(DEFAULT_CLUSTER);
    });
  }

  /** Waits for the first render. It needs only the brand's name, and is faster without parallel requests. */
  private async firstFrame(): Promise<void> {
    if (this.application.components.length === 0) {
      await this.application.whenStable();
    }
  }
}
