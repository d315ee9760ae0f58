import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

import { TranslatePipe } from '../../startup/translate-pipe';
import type { TextKey } from '../../startup/translations';

let states = 0;

/** How far something has come, and what can be done about it. */
@Component({
  selector: 'vn-processing-state',
  imports: [TranslatePipe],
  template: `
    <span [id]="id">
      @if (state(); as state) {
        {{ state | translate }}
      }
    </span>
    <button type="button" class="vn-link" [attr.aria-describedby]="id" (click)="pressed.emit()">
      {{ action() | translate }}
      <span class="vn-unseen">{{ of() }}</span>
    </button>
  `,
  styleUrl: './vn-processing-state.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnProcessingState {
  /** Absent: it has none yet. */
  readonly state = input<TextKey>();
  readonly action = input.required<TextKey>();
  /** For those who listen, and meet one such button after the other. */
  readonly of = input.required<number | string>();
  readonly pressed = output();

  /** Whoever comes back from a change hears what it has led to. */
  protected readonly id = `vn-processing-state-${++states}`;
}
