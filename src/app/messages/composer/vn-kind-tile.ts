/*
 * Draws a single choice as a button with its icon above its label, and tells the parent when it is
 * clicked.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

import { TranslatePipe } from '../../startup/translate-pipe';
import { VnIcon } from '../../ui/vn-icon';
import type { KindTile } from './attachment-kinds';

/** Tile for one kind of attachment. */
@Component({
  selector: 'vn-kind-tile',
  imports: [TranslatePipe, VnIcon],
  template: `
    @let tile = kind();
    <button type="button" class="vn-plain" (click)="chosen.emit()">
      <vn-icon [path]="tile.icon" />
      {{ 'nameKey' in tile ? (tile.nameKey | translate) : tile.name }}
    </button>
  `,
  styles: `
    button {
      display: grid;
      justify-items: center;
      gap: 0.25rem;
      width: 100%;
      padding: 0.75rem 0.25rem;
      border-radius: var(--mat-sys-corner-medium);
      font: var(--mat-sys-label-large);

      &:hover {
        background: var(--vn-brand-tint);
      }
    }

    vn-icon {
      color: var(--mat-sys-primary);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnKindTile {
  /**
   * A tile with a `nameKey`, such as `INSIDE_PAGE.MESSAGES.MORE`, gets a translated label;
   * otherwise `name` is shown unchanged. The mere presence of the property decides, not its value.
   */
  readonly kind = input.required<KindTile>();
  /**
   * Carries no value, so the parent has to know which kind it passed to this tile.
   */
  readonly chosen = output();
}
