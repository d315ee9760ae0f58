import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, TemplateRef, computed, input } from '@angular/core';

import type { Identified } from '../../core/merged';
import type { PagedList } from '../../core/paged-list';
import type { ListView } from '../search/vn-generic-search';
import { VnLoading } from '../vn-loading';
import { showingMore } from './show-more';
import { turningPages } from './turning-pages';

/** The cards of a list, and what becomes of them while others are on their way. */
@Component({
  selector: 'vn-card-list',
  imports: [NgTemplateOutlet, VnLoading],
  templateUrl: './vn-card-list.html',
  styleUrl: './vn-card-list.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnCardList {
  readonly list = input.required<PagedList<Identified>>();
  /** Draws one of them: a template with `vnCardOf`. */
  readonly card = input.required<TemplateRef<unknown>>();
  readonly view = input<ListView>();

  /** Cards that have a place of their own, and don't come instead of others. */
  protected readonly awaited = computed(
    () => this.list().isGrowing() || (this.list().loading.underWay() && this.list().items().length === 0),
  );
  protected readonly places = Array(6);

  readonly showMore = showingMore('.card');
  /** Another page stands in the place of the former. */
  readonly begin = turningPages(() => this.list().items(), '.card');
}
