import { ChangeDetectionStrategy, Component, input } from '@angular/core';

import { TranslatePipe } from '../../startup/translate-pipe';

/**
 * Long texts that another user has saved while this one was changing them. The user can copy from them before saving
 * again, which replaces them.
 */
@Component({
  selector: 'vn-others-texts',
  imports: [TranslatePipe],
  template: `
    @for (text of texts(); track $index) {
      <section>
        <h3>{{ 'MISC.OTHERS_TEXT' | translate }}</h3>
        <p>{{ text || ('MISC.OTHERS_DELETED' | translate) }}</p>
      </section>
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 1rem;
    }

    section {
      padding: 1rem;
      border-radius: var(--mat-sys-corner-medium);
      background: var(--mat-sys-surface-container);
    }

    h3 {
      margin: 0 0 0.5rem;
      font: var(--mat-sys-title-small);
    }

    p {
      margin: 0;
      max-height: 12rem;
      overflow: auto;
      white-space: pre-wrap;
      overflow-wrap: break-word;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnOthersTexts {
  readonly texts = input.required<readonly string[]>();
}
