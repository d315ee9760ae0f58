import { ChangeDetectionStrategy, Component, input } from '@angular/core';

import { TranslatePipe } from '../../startup/translate-pipe';

/** How long somebody has worked. Hours at two machines at once count only once: then the sum that was booked is struck through. */
@Component({
  selector: 'vn-morvik-duration',
  imports: [TranslatePipe],
  template: `
    @if (corrected() && corrected() !== booked()) {
      <s
        >{{ booked() }} <span class="vn-unseen">{{ 'MORVIK.BOOKED' | translate }}</span></s
      >
      <span
        >{{ corrected() }} <span class="vn-unseen">{{ 'MORVIK.COUNTED' | translate }}</span></span
      >
    } @else {
      {{ booked() }}
    }
  `,
  styles: `
    :host {
      display: inline-grid;
      font-variant-numeric: tabular-nums;
    }

    // In the cards that a narrow table is made of.
    @container (max-width: 38rem) {
      :host {
        grid-auto-flow: column;
        gap: 0.375rem;
      }
    }

    s {
      color: var(--mat-sys-on-surface-variant);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMorvikDuration {
  readonly booked = input<string>();
  /** Absent where it is the same. */
  readonly corrected = input<string>();
}
