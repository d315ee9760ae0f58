import { ChangeDetectionStrategy, Component, input, linkedSignal, model, output } from '@angular/core';

import type { Order } from '../../core/paged-list';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnIcon } from '../vn-icon';
import { orders } from './orders';
import { VnSearchOptions } from './vn-search-options';
import { VnSearchPanel } from './vn-search-panel';

/** All that the search of a list can be told, where its bar has no room for it. */
@Component({
  selector: 'vn-search-overlay',
  imports: [TranslatePipe, VnIcon, VnSearchOptions, VnSearchPanel],
  templateUrl: './vn-search-overlay.html',
  styleUrl: './vn-search-overlay.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnSearchOverlay {
  readonly placeholder = input.required<string>();
  readonly suggestions = input.required<readonly string[]>();
  readonly place = input.required<string>();
  readonly subLevelsLabel = input<string>();
  readonly order = input.required<Order>();
  /** Both stay with the bar when the panel closes without a search. */
  readonly text = model.required<string>();
  readonly subLevels = model.required<boolean>();
  readonly searched = output<Order>();
  readonly cleared = output();
  /** With the order that was chosen last: it counts also without a search. */
  readonly closed = output<Order>();

  protected readonly chosen = linkedSignal(() => this.order());
  protected readonly orders = orders;

  protected reset(): void {
    // An order that was only marked here is forgotten too.
    this.chosen.set(this.order());
    this.cleared.emit();
  }
}
