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
import { VnIcon } from '../ui/vn-icon';
import { VnLoading } from '../ui/vn-loading';

/**
 * The first few of a list, and the way to all of them. Its room is the same while it waits, when it holds something and
 * when it does not, so that nothing below it moves. The parent tells how large a card is (`--vn-card-width` and
 * `--vn-card-height`), and how many lines they take at most when they may take several (`--vn-card-lines`). With
 * `--vn-card-limit: auto` a line is higher where one of its cards needs it.
 */
@Component({
  selector: 'vn-summary-row',
  imports: [NgTemplateOutlet, RouterLink, TranslatePipe, VnCardRow, VnIcon, VnLoading],
  templateUrl: './vn-summary-row.html',
  styleUrl: './vn-summary-row.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnSummaryRow {
  readonly heading = input.required<string>();
  readonly icon = input.required<string>();
  /** Of the app that holds all of them, for links. */
  readonly address = input.required<readonly (string | number)[]>();
  /** The id of a panel that the heading opens, in place of the app. */
  readonly panel = input<string>();
  readonly list = input.required<PagedList<Identified>>();
  /** Draws one of them: a template with `vnCardOf`. */
  readonly card = input.required<TemplateRef<unknown>>();
  /** Said when there is nothing. */
  readonly empty = input.required<string>();
  /** Of the heading among those of the page. */
  readonly level = input(2);
  readonly mayCreate = input(false, { transform: booleanAttribute });
  readonly createWanted = output();

  private readonly row = viewChild.required(VnCardRow);
  /** Until then its room is kept. */
  protected readonly isBuilt = signal(false);
  private readonly isDue = signal(false);
  protected readonly items = computed(() => (this.isDue() ? this.list().items() : []));
  private readonly firstId = computed(() => this.items()[0]?.id);
  protected readonly places = Array(6);
  protected readonly plus = mdiPlus;

  constructor() {
    focusStays(this.items);
    // A page has many rows, many lists are answered at the same time, and each takes a slow device a while to draw.
    const drawing = inject(Drawing);
    void drawing.inTurn(() => this.isBuilt.set(true));
    const answered = effect(() => {
      if (this.list().items().length > 0) {
        answered.destroy();
        void drawing.inTurn(() => this.isDue.set(true));
      }
    });
    // What was just created stands first, and comes into sight. In a row that was empty it is there by itself,
    // which saves measuring.
    let former: Identified['id'] | undefined;
    afterRenderEffect(() => {
      const first = this.firstId();
      if (former !== undefined && first !== undefined) {
        this.row().showFirst();
      }
      former = first;
    });
  }
}
