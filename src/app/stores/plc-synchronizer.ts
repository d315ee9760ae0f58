import { Injectable, computed, effect, inject, untracked } from '@angular/core';

import type { QuotaResources } from '../../contract/plans';
import { Loading } from '../core/loading';
import { TenantChoice } from '../session/tenant-choice';
import { PlcsExplSrv } from './plcs-expl-srv';

/** Brands in which a single person has no plan. */
const withoutPlan = ['kestrano', 'pallido'];

/** What the plan of the user, or of the chosen organization, allows in all, and how much of it is used. */
@Injectable({ providedIn: 'root' })
export class PlcSynchronizer {
  private readonly tenantChoice = inject(TenantChoice);
  private readonly plcsExplSrv = inject(PlcsExplSrv);

  readonly loading = new Loading<QuotaResources>();
  readonly globalQuota = computed(() => this.loading.answer()?.quota);
  readonly hasPlan = computed(() => {
    const { brand, organizationId } = this.tenantChoice;
    return organizationId() !== undefined || !withoutPlan.includes(brand() ?? '');
  });

  /** For a page that shows it: asked for now, and again whenever another tenant is chosen, as long as the page lives. */
  follow(): void {
    effect(() => {
      this.tenantChoice.organizationId();
      this.tenantChoice.brand();
      untracked(() => {
        this.loading.clear();
        this.refresh();
      });
    });
  }

  /** Also wanted when boxes have come or gone, and after a refusal for want of room. */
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
