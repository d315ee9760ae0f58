import { Signal, computed, effect, inject, linkedSignal, untracked } from '@angular/core';

import type { Cluster } from '../../../contract/tenant';
import { Loading } from '../../core/loading';
import { Translations } from '../../startup/translations';
import { OxelTemplate, PlcsExplSrv } from '../../stores/plcs-expl-srv';
import { preselectedTemplate } from './oxel-home';

/** The templates of a brand for new Oxels, and the selected one. */
export class TemplateChoice {
  private readonly plcsExplSrv = inject(PlcsExplSrv);
  private readonly translations = inject(Translations);
  private readonly loading = new Loading<OxelTemplate[]>();

  /** Empty if the templates can't be loaded. That is no failure, since an Oxel can be created without one. */
  readonly offered = computed(() => this.loading.answer() ?? []);
  /** Id of the selected template as text, or '' for none. Another brand resets the selection. */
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
