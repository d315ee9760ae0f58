import { ChangeDetectionStrategy, Component, input, linkedSignal, model, output } from '@angular/core';

import type { Order } from '../../core/paged-list';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnIcon } from '../vn-icon';
import { orders } from './orders';
import { VnSearchOptions } from './vn-search-options';
import { VnSearchPanel } from './vn-search-panel';

/** Search panel of a list for phones, where the toolbar has no room for the order and filters. */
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
  /** `text` and `subLevels` keep their values if the panel is closed without a search. */
  readonly text = model.required<string>();
  readonly subLevels = model.required<boolean>();
  readonly searched = output<Order>();
  readonly cleared = output();
  /** Emits the selected order, which applies even without a search. */
  readonly closed = output<Order>();

  protected readonly chosen = linkedSignal(() => this.order());
  protected readonly orders = orders;

  protected reset(): void {
    // The button "Reset" also discards the order selected in this panel. Otherwise it would take effect when the panel
    // closes.
    this.chosen.set(this.order());
    this.cleared.emit();
  }
}
