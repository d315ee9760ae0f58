import { ChangeDetectionStrategy, Component, computed, effect, inject, untracked } from '@angular/core';
import { MatMenu, MatMenuContent, MatMenuItem, MatMenuTrigger } from '@angular/material/menu';
import { mdiUnfoldMoreHorizontal } from '@mdi/js';

import type { Cluster } from '../../../contract/tenant';
import { Loading } from '../../core/loading';
import { LocalStorageSrv } from '../../session/local-storage-srv';
import { StateRouter } from '../../session/state-router';
import { TenantChoice } from '../../session/tenant-choice';
import { TranslatePipe } from '../../startup/translate-pipe';
import { ClusterSynchronizer } from '../../stores/cluster-synchronizer';
import { DialogBoxService } from '../../ui/dialogs/dialog-box-service';
import { VnAvatar } from '../../ui/vn-avatar';
import { VnIcon } from '../../ui/vn-icon';
import { myOrganizations } from './my-organizations';
import { OxelFigures } from './oxel-figures';

/** Menu to switch the brand, or the organization that the user acts for. */
@Component({
  selector: 'vn-tenant-switch, vn-vontrel-summary-cluster-switch',
  imports: [MatMenu, MatMenuContent, MatMenuItem, MatMenuTrigger, TranslatePipe, VnAvatar, VnIcon],
  templateUrl: './vn-tenant-switch.html',
  styleUrl: './vn-tenant-switch.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnTenantSwitch {
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly localStorageSrv = inject(LocalStorageSrv);
  private readonly stateRouter = inject(StateRouter);
  private readonly tenantChoice = inject(TenantChoice);

  protected readonly clusterSynchronizer = inject(ClusterSynchronizer);
  /**
   * Reuses the organizations that the user's own dashboard has loaded. Outside of this dashboard, the menu loads them
   * itself.
   */
  protected readonly organizations =
    inject(OxelFigures, { optional: true })?.organizations ?? myOrganizations();
  protected readonly organizationId = this.tenantChoice.organizationId;
  /** The chosen brand. Both local storage and the list of brands are searched, since either may not contain it yet. */
  protected readonly cluster = computed(() =>
    [this.localStorageSrv.cluster(), ...this.clusterSynchronizer.list()].find(
      (cluster) => cluster?.shortname === this.tenantChoice.brand(),
    ),
  );
  protected readonly organization = computed(() =>
    [this.localStorageSrv.organization(), ...(this.organizations.answer() ?? [])].find(
      (organization) => organization?.id === this.organizationId(),
    ),
  );
  protected readonly choosing = new Loading<true>();
  protected readonly icon = mdiUnfoldMoreHorizontal;

  constructor() {
    // Shows why switching has failed. If the user has made another choice since, `choosing` ignores the earlier
    // failure.
    effect(() => {
      const failure = this.choosing.failure();
      if (failure) {
        untracked(() => void this.dialogBoxService.showError(failure.error));
      }
    });
  }

  protected choose(cluster: Cluster, organizationId?: number): void {
    void this.choosing.ask(async (abortSignal) => {
      await this.tenantChoice.choose(cluster, organizationId, abortSignal);
      return true;
    });
  }

  protected async createOrganization({ shortname }: Cluster): Promise<void> {
    await this.tenantChoice.nameHere();
    await this.stateRouter.go('createOrganization', {}, { queryParams: { cluster: shortname } });
  }
}
