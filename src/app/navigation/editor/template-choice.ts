import { Signal, computed, effect, inject, linkedSignal, untracked } from '@angular/core';

import type { Cluster } from '../../../contract/tenant';
import { Loading } from '../../core/loading';
import type { RequestFailure } from '../../session/failure-styles';
import { Translations } from '../../startup/translations';
import { OxelTemplate, PlcsExplSrv } from '../../stores/plcs-expl-srv';
import { preselectedTemplate } from './oxel-home';

/** The templates of a brand for new Oxels, and the selected one. */
export class TemplateChoice {
  private readonly plcsExplSrv = inject(PlcsExplSrv);
  private readonly translations = inject(Translations);
  readonly loading = new Loading<OxelTemplate[]>();
  /**
   * Whether a lost response keeps the templates from the user, even while they are loaded again: an Oxel never gets its
   * template later. After a refusal, there is nothing to choose.
   */
  readonly areMissing = linkedSignal<{ failure?: RequestFailure; isAsked: boolean }, boolean>({
    source: () => ({ failure: this.loading.failure(), isAsked: this.loading.underWay() }),
    computation: ({ failure, isAsked }, before) =>
      failure ? failure.unanswered === true : isAsked && before?.value === true,
  });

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
