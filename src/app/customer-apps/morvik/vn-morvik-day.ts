import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';

import { TranslatePipe } from '../../startup/translate-pipe';
import { VnFilterDay } from '../../ui/filters/vn-filter-day';
import type { DayData } from './day-data';

/**
 * Selects the day that a tab shows, and displays the number of its rows. A tab can project further filters as content.
 */
@Component({
  selector: 'vn-morvik-day',
  imports: [TranslatePipe, VnFilterDay],
  template: `
    <vn-filter-day
      [isNeeded]="true"
      [label]="'MORVIK.DAY' | translate"
      [chosen]="of().day()"
      (picked)="search($event)"
    />
    @if (hasSearch()) {
      <button type="button" class="vn-button" (click)="search(of().day())">
        {{ 'MORVIK.PHRASE.LABEL_19' | translate }}
      </button>
    }
    <ng-content />
    <p role="status">
      @if (isKnown()) {
        {{ found() }} {{ (found() === 1 ? 'MORVIK.FOUND_ONE' : 'MORVIK.FOUND') | translate }}
      }
    </p>
  `,
  styles: `
    :host {
      display: contents;
    }

    .vn-button {
      min-height: 2.75rem;
    }

    p {
      align-self: center;
      // Keep room for the number of rows while the day is loading, so that the next controls don't move.
      min-width: 8.5rem;
      margin: 0;
      color: var(--mat-sys-on-surface-variant);
      font: var(--mat-sys-body-medium);
    }

    // In a narrow tab, make the date field and the number of rows narrow enough to share a line with one button.
    @container (max-width: 38rem) {
      vn-filter-day {
        flex: 1 0 12.5rem;
      }

      p {
        flex: 1 0 5rem;
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMorvikDay {
  readonly of = input.required<DayData<unknown>>();
  /** Number of rows. */
  readonly found = input.required<number>();
  /** Whether to show a button that loads the same day again. */
  readonly hasSearch = input(true);
  /** Emits the day that is about to be loaded, even if it is the same as before. */
  readonly searched = output<string>();

  protected readonly isKnown = computed(() => {
    const { failure, underWay } = this.of().loading;
    return this.of().reply() !== undefined && !failure() && !underWay();
  });

  protected search(day: string): void {
    this.searched.emit(day);
    void this.of().load(day);
  }
}
