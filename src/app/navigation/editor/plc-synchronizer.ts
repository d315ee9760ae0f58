import { Injectable, computed, effect, inject, untracked } from '@angular/core';

import type { QuotaResources } from '../../../contract/plans';
import { Loading } from '../../core/loading';
import { QuotaStatus, quotaStatus } from '../../core/quota-status';
import { LocalStorageSrv } from '../../session/local-storage-srv';
import { PlcsExplSrv } from '../../stores/plcs-expl-srv';

type Figures = QuotaResources['quota'];

/** What the plan of the user, or of the chosen organization, allows in all, and how much of it is used. */
export interface GlobalQuota extends Figures {
  spaceStatus: QuotaStatus;
  memberStatus: QuotaStatus;
}

/** Asks for the quota once a screen wants to show it, and again whenever another tenant is chosen. */
@Injectable({ providedIn: 'root' })
export class PlcSynchronizer {
  private readonly localStorageSrv = inject(LocalStorageSrv);
  private readonly plcsExplSrv = inject(PlcsExplSrv);

  /** Shows whether it is on its way or failed. */
  readonly loading = new Loading<QuotaResources>();
  readonly globalQuota = computed<GlobalQuota | undefined>(() => {
    const quota = this.loading.answer()?.quota;
    return (
      quota && {
        ...quota,
        spaceStatus: quotaStatus(quota.used_space, quota.allowed_space),
        memberStatus: quotaStatus(quota.used_members, quota.allowed_members),
      }
    );
  });

  constructor() {
    effect(() => {
      this.localStorageSrv.organization();
      this.localStorageSrv.cluster();
      untracked(() => this.refresh());
    });
  }

  /** Also wanted after an Oxel was created. */
  refresh(): void {
    const organization = this.localStorageSrv.organization();
    const cluster = this.localStorageSrv.cluster();
    this.loading.clear();
    if (organization) {
      void this.loading.ask(() => this.plcsExplSrv.requestOrgGlobalQuota(organization.id));
    } else if (cluster && cluster.shortname !== 'pallido') {
      // In pallido nobody but an organization has a plan.
      void this.loading.ask(() => this.plcsExplSrv.requestGlobalQuota(cluster.shortname));
    }
  }
}
