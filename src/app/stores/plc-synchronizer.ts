import { DestroyRef, Injectable, computed, effect, inject, signal, untracked } from '@angular/core';
import { merge } from 'rxjs';

import type { QuotaResources } from '../../contract/plans';
import { Loading } from '../core/loading';
import { TenantChoice } from '../session/tenant-choice';
import { BoxesSynchronizer } from './boxes-synchronizer';
import { PlcsExplSrv } from './plcs-expl-srv';

/** Brands in which a single person has no plan. */
const withoutPlan = ['kestrano', 'pallido'];

/** What the plan of the user, or of the chosen organization, allows in all, and how much of it is used. */
@Injectable({ providedIn: 'root' })
export class PlcSynchronizer {
  private readonly tenantChoice = inject(TenantChoice);
  private readonly plcsExplSrv = inject(PlcsExplSrv);
  private readonly followers = signal(0);
  private readonly isFollowed = computed(() => this.followers() > 0);

  readonly loading = new Loading<QuotaResources>();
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
   * For all views that show it: asked for once, and again whenever another tenant is chosen and Oxels come or go, as
   * long as one of them lives.
   */
  follow(): void {
    this.followers.update((followers) => followers + 1);
    inject(DestroyRef).onDestroy(() => this.followers.update((followers) => followers - 1));
  }

  /** Also wanted after a refusal for want of room. */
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
