import {
  ChangeDetectionStrategy,
  Component,
  TemplateRef,
  computed,
  input,
  linkedSignal,
  viewChild,
} from '@angular/core';

import { drawInSteps } from '../../core/draw-in-steps';
import type { Identified } from '../../core/merged';
import type { PagedList } from '../../core/paged-list';
import type { ListView } from '../search/vn-generic-search';
import { VnCell } from '../table/vn-cell';
import { VnLoading } from '../vn-loading';
import { sayingResults } from './saying-results';
import { showingMore } from './show-more';
import { turningPages } from './turning-pages';
import { LONGEST_PAGE, VnListEnd } from './vn-list-end';

/** Lists up to this length are rendered in one go. Most pages are not longer. */
const RENDERED_AT_ONCE = 20;
/** Number of cards that a longer list renders first, about as many as fit on the screen. */
const RENDERED_FIRST = 6;

/** Shows the cards of a list, with placeholders while they are loading, and an error if that fails. */
@Component({
  selector: 'vn-card-list',
  imports: [VnCell, VnListEnd, VnLoading],
  templateUrl: './vn-card-list.html',
  styleUrl: './vn-card-list.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnCardList {
  readonly list = input.required<PagedList<Identified>>();
  /** Template of a card, marked with `vnCardOf`. */
  readonly card = input.required<TemplateRef<unknown>>();
  readonly view = input<ListView>();

  /**
   * Number of cards to render so far, since hundreds at once would block the page. Rendered cards stay when a few rows
   * are inserted among them.
   */
  private readonly due = linkedSignal<readonly Identified[], number>({
    source: () => this.list().items(),
    computation: (rows, before) => {
      const drawn = new Set(before?.source.slice(0, before.value).map(({ id }) => id));
      const staying = rows.map(({ id }) => drawn.has(id)).lastIndexOf(true) + 1;
      return rows.length > RENDERED_AT_ONCE
        ? Math.min(staying, drawn.size) + RENDERED_FIRST
        : RENDERED_AT_ONCE;
    },
  });
  protected readonly cell = computed(() => this.card() as TemplateRef<{ $implicit: Identified }>);
  protected readonly drawn = computed(() => this.list().items().slice(0, this.due()));

  /** Whether the rest of a very long list is only rendered when the user scrolls near the end. */
  protected readonly isCut = computed(() => {
    const { length } = this.list().items();
    return length > LONGEST_PAGE && this.due() < length;
  });
  private readonly end = viewChild(VnListEnd);

  /** Whether to show placeholders: for the next page of a growing list, or while an empty list loads. */
  protected readonly awaited = computed(
    () => this.list().isGrowing() || (this.list().loading.underWay() && this.list().items().length === 0),
  );
  protected readonly places = Array(6);

  readonly showMore = showingMore('.card');
  /** Scrolls to the first card. Call this after another page of the list has been opened. */
  readonly begin = turningPages(() => this.list().items());

  constructor() {
    sayingResults(this.list);
    drawInSteps(
      this.due,
      () => (this.isCut() && !this.end()?.isNear() ? 0 : this.list().items().length),
      (due) => this.due.set(due + 1),
    );
  }
}
