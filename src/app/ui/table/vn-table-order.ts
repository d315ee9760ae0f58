/*
 * Shows a button with the field by which the table is sorted, and a menu with the fields to choose
 * from. It keeps no choice of its own: the parent passes in `orders` and `choice`, and a click
 * only emits the field. The button and the checked menu item change once the parent passes in a
 * new `choice`.
 */
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { MatMenu, MatMenuContent, MatMenuItem, MatMenuTrigger } from '@angular/material/menu';
import { mdiArrowDown, mdiArrowUp, mdiSort } from '@mdi/js';

import type { ListChoice } from '../../core/paged-list';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnIcon } from '../vn-icon';

/** Menu to sort a table on narrow screens, where the column headers can't be clicked. */
@Component({
  selector: 'vn-table-order',
  imports: [MatMenu, MatMenuContent, MatMenuItem, MatMenuTrigger, TranslatePipe, VnIcon],
  template: `
    @let sort = 'VERBS.SORT' | translate;
    <button
      type="button"
      class="control"
      [attr.aria-label]="current() ? sort + ': ' + current()!.name : sort"
      [matMenuTriggerFor]="menu"
    >
      <vn-icon [path]="icons.sort" />
      {{ current()?.name ?? sort }}
      @if (current()) {
        <vn-icon [path]="arrow()" />
      }
    </button>
    <mat-menu #menu xPosition="before">
      <ng-template matMenuContent>
        @for (order of orders(); track order.by) {
          @let isCurrent = order === current();
          <button
            mat-menu-item
            role="menuitemradio"
            [attr.aria-checked]="isCurrent"
            (click)="chosen.emit(order.by)"
          >
            <vn-icon matMenuItemIcon [path]="isCurrent ? arrow() : ''" />
            {{ order.name }}
          </button>
        }
      </ng-template>
    </mat-menu>
  `,
  styleUrls: ['../search/bar.scss', './vn-table-order.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnTableOrder {
  /**
   * Each `by` should occur once, since the menu tracks its items by it and `current` takes the
   * first match.
   */
  readonly orders = input.required<readonly { by: string; name: string }[]>();
  readonly choice = input.required<Pick<ListChoice, 'by' | 'order'>>();
  /** Emits the field to sort by. Choosing the current one again reverses the order. */
  readonly chosen = output<string>();

  /**
   * Returns the very object from `orders`, because the template finds the checked item with `===`.
   * It is `undefined` if the list is sorted by a field that isn't offered; the button then shows
   * the general label without an arrow.
   */
  protected readonly current = computed(() => this.orders().find(({ by }) => by === this.choice().by));
  /**
   * Any order except 'desc' gives the upward arrow.
   */
  protected readonly arrow = computed(() => (this.choice().order === 'desc' ? mdiArrowDown : mdiArrowUp));
  protected readonly icons = { sort: mdiSort };
}
