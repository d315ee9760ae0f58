import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

import { TranslatePipe } from '../../startup/translate-pipe';
import type { TextKey } from '../../startup/translations';

let states = 0;

/** Shows the state of an order or item, beside a button with an action for it. */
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
  /** `undefined` if the item has no state yet. */
  readonly state = input<TextKey>();
  readonly action = input.required<TextKey>();
  /**
   * Order or item that the button belongs to. Only screen readers announce it, to tell the many buttons of a table
   * apart.
   */
  readonly of = input.required<number | string>();
  readonly pressed = output();

  /**
   * Id of the state text, which describes the button. When the focus returns to the button after a change, screen
   * readers announce the new state.
   */
  protected readonly id = `vn-processing-state-${++states}`;
}
