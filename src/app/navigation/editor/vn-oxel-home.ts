/*
 * Lets the user settle the cluster and organization of a new Oxel. Both are two-way models, so a
 * choice reaches the bound signals of the parent component without waiting for `settled`. The
 * computed checks follow the models, while the lists to choose from start loading at construction.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, model, output } from '@angular/core';
import { RouterLink } from '@angular/router';

import type { Cluster, Organization } from '../../../contract/tenant';
import { Loading } from '../../core/loading';
import { AddressPipe } from '../../session/address-pipe';
import { OrganizationSrv } from '../../session/organization-srv';
import { TranslatePipe } from '../../startup/translate-pipe';
import { ClusterSynchronizer } from '../../stores/cluster-synchronizer';
import { VnSaveBar } from '../../ui/forms/vn-save-bar';
import { VnLoading } from '../../ui/vn-loading';
import { isHomeComplete, needsOrganization } from './oxel-home';

/** Asks for the brand of a new Oxel, and for an organization if the brand requires one. */
@Component({
  selector: 'vn-oxel-home',
  imports: [AddressPipe, RouterLink, TranslatePipe, VnLoading, VnSaveBar],
  templateUrl: './vn-oxel-home.html',
  styleUrl: './vn-oxel-home.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnOxelHome {
  private readonly organizationSrv = inject(OrganizationSrv);

  /** Whether the user can choose the brand. Otherwise, the form asks only for the organization. */
  readonly offersClusters = input(true);
  /**
   * The parent component must bind both models, but their value may be `undefined` as long as
   * nothing is chosen.
   */
  readonly cluster = model.required<Cluster | undefined>();
  readonly organization = model.required<Organization | undefined>();
  readonly settled = output();
  readonly cancelled = output();

  protected readonly clusterSynchronizer = inject(ClusterSynchronizer);
  protected readonly organizations = new Loading<Organization[]>();
  protected readonly needsOrganization = computed(() => needsOrganization(this.cluster()));
  protected readonly isComplete = computed(() => isHomeComplete(this.cluster(), this.organization()));

  constructor() {
    void this.clusterSynchronizer.load();
    // Asked for whether or not the present cluster needs an organization, because the inputs have
    // no values yet in the constructor, and reading a required one here would throw.
    void this.organizations.ask(() => this.organizationSrv.requestMyOrganizations());
  }
}
