import { DestroyRef, Injectable, computed, effect, inject, signal, untracked } from '@angular/core';
import { merge } from 'rxjs';

import type { QuotaResources } from '../../../contract/plans';
import { Loading } from '../../core/loading';
import { TenantChoice } from '../../session/tenant-choice';
import { BoxesSynchronizer } from '../../stores/boxes-synchronizer';
import { PlcsExplSrv } from '../../stores/plcs-expl-srv';

/** Brands in which only organizations have a plan, but not single users. */
const withoutPlan = ['kestrano', 'pallido'];

/** Limits and usage of the plan of the current organization or, without one, of the user. */
@Injectable({ providedIn: 'root' })
export class PlcSynchronizer {
  private readonly tenantChoice = inject(TenantChoice);
  private readonly plcsExplSrv = inject(PlcsExplSrv);
  private readonly followers = signal(0);
  private readonly isFollowed = computed(() => this.followers() > 0);

  readonly loading = new Loading<QuotaResources>().reloadAfterFailedChange(
    () => this.isFollowed() && this.refresh(),
  );
  readonly globalQuota = computed(() => this.loading.answer()?.quota);
  readonly hasPlan = computed(() => {
    const { brand, organizationId } = this.tenantChoice;
    return organizationId() !== undefined || !withoutPlan.includes(brand() ?? '');
  });

  constructor() {
    effect(() => {
      this.tenantChoice.organizationId();
      this.tenantChoice.brand();
      if (this.isFollowed()) {
        untracked(() => {
          this.loading.clear();
          this.refresh();
        });
      }
    });
    const boxesSynchronizer = inject(BoxesSynchronizer);
    merge(boxesSynchronizer.on('placeAdded'), boxesSynchronizer.on('boxDeleted')).subscribe(() => {
      if (this.isFollowed()) {
        this.refresh();
      }
    });
  }

  /**
   * Call this in every component that displays the quota. As long as one of them exists, the quota is loaded again when
   * the user changes the organization or brand, and when Oxels are added or deleted.
   */
  follow(): void {
    this.followers.update((followers) => followers + 1);
    inject(DestroyRef).onDestroy(() => this.followers.update((followers) => followers - 1));
  }

  /** Reloads the quota. */
  refresh(): void {
    const organizationId = this.tenantChoice.organizationId();
    const brand = this.tenantChoice.brand();
    if (organizationId) {
      void this.loading.ask(() => this.plcsExplSrv.requestOrgGlobalQuota(organizationId));
    } else if (brand && this.hasPlan()) {
      void this.loading.ask(() => this.plcsExplSrv.requestGlobalQuota(brand));
    }
  }
}
