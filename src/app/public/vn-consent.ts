import { ChangeDetectionStrategy, Component, computed, inject, input, model } from '@angular/core';

import { LegalPages } from '../session/legal-pages';
import { TranslatePipe } from '../startup/translate-pipe';
import { VnTick } from '../ui/forms/vn-tick';

/** Checkbox for the terms and the privacy policy, required to create an account or an organization. */
@Component({
  selector: 'vn-consent',
  imports: [TranslatePipe, VnTick],
  template: `
    <vn-tick required [(checked)]="given">
      {{ 'PHRASE.LABEL_262' | translate }}
      <a class="vn-link" target="_blank" rel="noopener" [href]="legal().terms">{{
        'PHRASE.LABEL_263' | translate
      }}</a>
      {{ 'PHRASE.LABEL_264' | translate }}
      <a class="vn-link" target="_blank" rel="noopener" [href]="legal().privacy">{{
        'PHRASE.LABEL_265' | translate
      }}</a>
    </vn-tick>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnConsent {
  private readonly legalPages = inject(LegalPages);

  /** Brand whose terms and policy apply. */
  readonly cluster = input<string>();
  readonly given = model(false);

  protected readonly legal = computed(() => this.legalPages.of(this.cluster()));
}
