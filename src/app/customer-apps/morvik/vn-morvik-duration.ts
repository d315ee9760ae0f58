import { ChangeDetectionStrategy, Component, input } from '@angular/core';

import { TranslatePipe } from '../../startup/translate-pipe';

/**
 * A working time. Hours at two machines at the same time count only once. In that case the booked sum is struck
 * through, and the time that counts is shown beside it.
 */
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

    // A narrow table shows each row as a card, with room for the booked and the counted time in one line.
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
  /** The time that counts. If it is missing or the same as `booked`, only `booked` is shown. */
  readonly corrected = input<string>();
}
