import { NgTemplateOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  TemplateRef,
  afterRenderEffect,
  booleanAttribute,
  computed,
  effect,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { RouterLink } from '@angular/router';
import { mdiPlus } from '@mdi/js';

import type { Identified } from '../core/merged';
import { Drawing } from '../core/drawing';
import type { PagedList } from '../core/paged-list';
import { TranslatePipe } from '../startup/translate-pipe';
import { focusStays } from '../ui/focus-beside';
import { VnCardRow } from '../ui/lists/vn-card-row';
import { AboutPipe } from '../ui/text/about-pipe';
import { VnIcon } from '../ui/vn-icon';
import { VnLoading } from '../ui/vn-loading';

/**
 * The first items of a list as a row of cards, with a link to all of them. The row has the same height while it is
 * loading, with items and without, so that nothing below it moves.
 *
 * The parent sets the size of a card (`--vn-card-width` and `--vn-card-height`), and the maximum number of lines if the
 * cards may wrap (`--vn-card-lines`). With `--vn-card-limit: auto`, a line grows with its highest card.
 */
@Component({
  selector: 'vn-summary-row',
  imports: [AboutPipe, NgTemplateOutlet, RouterLink, TranslatePipe, VnCardRow, VnIcon, VnLoading],
  templateUrl: './vn-summary-row.html',
  styleUrl: './vn-summary-row.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnSummaryRow {
  readonly heading = input.required<string>();
  readonly icon = input.required<string>();
  /** URL of the app that shows the whole list. */
  readonly address = input.required<readonly (string | number)[]>();
  /** Id of a panel that the heading opens instead of the app. */
  readonly panel = input<string>();
  readonly list = input.required<PagedList<Identified>>();
  /** Template that renders one item. The parent adds the directive `vnCardOf`, which gives the item its type. */
  readonly card = input.required<TemplateRef<unknown>>();
  /** Text for an empty list. */
  readonly empty = input.required<string>();
  /** Level of the heading, such as 2 for an `h2`. */
  readonly level = input(2);
  readonly mayCreate = input(false, { transform: booleanAttribute });
  readonly createWanted = output();

  private readonly row = viewChild.required(VnCardRow);
  /** Whether the row is rendered. Until then, its space is reserved. */
  protected readonly isBuilt = signal(false);
  private readonly isDue = signal(false);
  protected readonly items = computed(() => (this.isDue() ? this.list().items() : []));
  private readonly firstId = computed(() => this.items()[0]?.id);
  protected readonly places = Array(6);
  protected readonly plus = mdiPlus;

  constructor() {
    focusStays(this.items);
    // A dashboard has many rows, and a slow device takes long to render them all. Render one after the other.
    const drawing = inject(Drawing);
    void drawing.inTurn(() => this.isBuilt.set(true));
    const answered = effect(() => {
      if (this.list().items().length > 0) {
        answered.destroy();
        void drawing.inTurn(() => this.isDue.set(true));
      }
    });
    // A new item is added at the front, so scroll back to make it visible. A row that was empty needs no scrolling.
    let previousId: Identified['id'] | undefined;
    afterRenderEffect(() => {
      const firstId = this.firstId();
      if (previousId !== undefined && firstId !== undefined) {
        this.row().showFirst();
      }
      previousId = firstId;
    });
  }
}
