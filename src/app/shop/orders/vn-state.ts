import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

import { TranslatePipe } from '../../startup/translate-pipe';
import type { TextKey } from '../../startup/translations';

/** How far something has come, and what can be done about it. */
@Component({
  selector: 'vn-state',
  imports: [TranslatePipe],
  template: `
    <span>
      @if (state(); as state) {
        {{ state | translate }}
      }
    </span>
    <button type="button" class="vn-link" (click)="pressed.emit()">
      {{ action() | translate }}
      <span class="vn-unseen">{{ of() }}</span>
    </button>
  `,
  styleUrl: './vn-state.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnState {
  /** Absent: it has none yet. */
  readonly state = input<TextKey>();
  readonly action = input.required<TextKey>();
  /** For those who listen, and meet one such button after the other. */
  readonly of = input.required<number | string>();
  readonly pressed = output();
}
