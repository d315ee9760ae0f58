import { Injectable, computed, effect, inject, untracked } from '@angular/core';

import type { QuotaResources } from '../../contract/plans';
import { Loading } from '../core/loading';
import { LocalStorageSrv } from '../session/local-storage-srv';
import { PlcsExplSrv } from './plcs-expl-srv';

/** Brands in which a single person has no plan. */
const withoutPlan = ['kestrano', 'pallido'];

/** What the plan of the user, or of the chosen organization, allows in all, and how much of it is used. */
@Injectable({ providedIn: 'root' })
export class PlcSynchronizer {
  private readonly localStorageSrv = inject(LocalStorageSrv);
  private readonly plcsExplSrv = inject(PlcsExplSrv);

  readonly loading = new Loading<QuotaResources>();
  readonly globalQuota = computed(() => this.loading.answer()?.quota);
  readonly hasPlan = computed(() => {
    const { cluster, organization } = this.localStorageSrv;
    return Boolean(organization()) || !withoutPlan.includes(cluster()?.shortname ?? '');
  });

  /** For a page that shows it: asked for now, and again whenever another tenant is chosen, as long as the page lives. */
  follow(): void {
    effect(() => {
      this.localStorageSrv.organization();
      this.localStorageSrv.cluster();
      untracked(() => {
        this.loading.clear();
        this.refresh();
      });
    });
  }

  /** Also wanted after an Oxel was created. */
  refresh(): void {
    const organization = this.localStorageSrv.organization();
    const cluster = this.localStorageSrv.cluster();
    if (organization) {
      void this.loading.ask(() => this.plcsExplSrv.requestOrgGlobalQuota(organization.id));
    } else if (cluster && this.hasPlan()) {
      void this.loading.ask(() => this.plcsExplSrv.requestGlobalQuota(cluster.shortname));
    }
  }
}
