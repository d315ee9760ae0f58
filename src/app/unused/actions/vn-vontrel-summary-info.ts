/*
 * Lays out one `vn-action-card` per entry of `getActionCards()` in equally wide columns. Entries
 * are tracked by icon, so two cards in a row need different icons.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';

import { SummaryInfoService } from './summary-info-service';
import { VnActionCard } from './vn-action-card';

/** Row of cards with the actions that are available in the open box. */
@Component({
  selector: 'vn-vontrel-summary-info',
  imports: [VnActionCard],
  template: `
    @for (card of cards(); track card.icon) {
      <vn-action-card [config]="card" />
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-auto-columns: minmax(0, 1fr);
      grid-auto-flow: column;
      gap: 0.75rem;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnVontrelSummaryInfo {
  private readonly summaryInfoService = inject(SummaryInfoService);

  /**
   * Computed, so the cards are collected again only after a signal read by `getActionCards()` has
   * changed.
   */
  protected readonly cards = computed(() => this.summaryInfoService.getActionCards());
}
