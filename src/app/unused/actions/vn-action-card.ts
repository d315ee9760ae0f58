/*
 * Draws one plain button from a single `ActionCard`: the icon and the translated title come from
 * it, and a click calls its `start()` without arguments.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';

import { TranslatePipe } from '../../startup/translate-pipe';
import { VnIcon } from '../../ui/vn-icon';
import type { ActionCard } from './summary-info-service';

/** A button that starts an action, such as writing a message. */
@Component({
  selector: 'vn-action-card',
  imports: [TranslatePipe, VnIcon],
  template: `
    <button type="button" class="vn-plain" (click)="config().start()">
      <vn-icon [path]="config().icon" />
      {{ config().title | translate }}
    </button>
  `,
  styleUrl: './vn-action-card.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnActionCard {
  /**
   * Must be bound by the parent, since the template reads `config()` without a fallback.
   */
  readonly config = input.required<ActionCard>();
}
