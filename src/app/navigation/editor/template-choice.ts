import { Signal, computed, effect, inject, linkedSignal, untracked } from '@angular/core';

import type { Cluster } from '../../../contract/tenant';
import { Loading } from '../../core/loading';
import { Translations } from '../../startup/translations';
import { OxelTemplate, PlcsExplSrv } from '../../stores/plcs-expl-srv';
import { preselectedTemplate } from './oxel-home';

/** The ready-made structures of a cluster, and the one that a new Oxel will begin with. */
export class TemplateChoice {
  private readonly plcsExplSrv = inject(PlcsExplSrv);
  private readonly translations = inject(Translations);
  private readonly loading = new Loading<OxelTemplate[]>();

  /** Also empty when they do not come: an Oxel can do without. */
  readonly offered = computed(() => this.loading.answer() ?? []);
  /** Its id as text, empty for none. Another cluster begins anew. */
  readonly chosen = linkedSignal(() =>
    preselectedTemplate(this.cluster(), this.offered(), this.translations.lang()),
  );
  readonly description = computed(
    () => this.offered().find(({ id }) => String(id) === this.chosen())?.description ?? '',
  );

  constructor(private readonly cluster: Signal<Cluster | undefined>) {
    effect(() => {
      const current = cluster();
      untracked(() => {
        this.loading.clear();
        if (current) {
          void this.loading.ask(() => this.plcsExplSrv.getTemplates(current.shortname));
        }
      });
    });
  }
}
