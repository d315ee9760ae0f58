import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  model,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { MatMenu, MatMenuContent, MatMenuItem, MatMenuTrigger } from '@angular/material/menu';
import { mdiPlus, mdiViewGridOutline, mdiViewList } from '@mdi/js';

import { BoxSyncService } from '../../core/box-sync-service';
import type { Identified } from '../../core/merged';
import type { Order, PagedList } from '../../core/paged-list';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnIcon } from '../vn-icon';
import { VnMenuPanel } from '../vn-menu-panel';
import { orders, savedOrder } from './orders';
import { SearchHistory } from './search-history';
import { searchScope } from './search-scope';
import { searchedPlace } from './searched-place';
import { VnFilterControl } from './vn-filter-control';
import { VnSearchField } from './vn-search-field';
import { VnSearchOptions } from './vn-search-options';
import { VnSearchOverlay } from './vn-search-overlay';

export type ListView = 'default' | 'list';

/**
 * The bar above every list, in one row: what to show of it, in which order and how, and the way to add to it. Filters of
 * an app's own stand inside, as a control of the row and what it opens below.
 */
@Component({
  selector: 'vn-generic-search',
  imports: [
    MatMenu,
    MatMenuContent,
    MatMenuItem,
    MatMenuTrigger,
    TranslatePipe,
    VnFilterControl,
    VnIcon,
    VnMenuPanel,
    VnSearchField,
    VnSearchOptions,
    VnSearchOverlay,
  ],
  templateUrl: './vn-generic-search.html',
  styleUrls: ['./bar.scss', './vn-generic-search.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnGenericSearch {
  private readonly searchHistory = inject(SearchHistory);
  private readonly box = inject(BoxSyncService).value;
  private readonly field = viewChild.required(VnSearchField);
  private readonly filtering = viewChild(VnFilterControl);

  readonly list = input.required<PagedList<Identified>>();
  readonly placeholder = input.required<string>();
  /** Names what else can be searched, if anything. */
  readonly subLevelsLabel = input<string>();
  /** Who types something there looks for it on every level. */
  readonly subLevelsOnType = input(false);
  /** Whether the list can have another order. */
  readonly isSortable = input(true);
  /** Whether these can stand as the user has arranged them. */
  readonly hasSavedOrder = input(false);
  /** Tiles or rows, where there is a choice. */
  readonly view = model<ListView>();
  /** Without a label nothing can be added. */
  readonly buttonLabel = input<string>();
  /** An empty list offers by itself to add its first item. */
  readonly hasNothing = input(false);
  readonly added = output();

  private readonly searched = computed(() => this.list().choice().search);
  private readonly searchedDeeper = computed(() => this.list().choice().subLevels);
  /** What is typed and not sent yet stays, whatever else becomes of the list. */
  protected readonly text = linkedSignal(this.searched);
  protected readonly subLevels = linkedSignal(this.searchedDeeper);
  protected readonly suggestions = computed(() =>
    this.searchHistory.matching('app_search_history', this.text()),
  );
  protected readonly orders = computed(() => (this.hasSavedOrder() ? [savedOrder, ...orders] : orders));
  protected readonly order = computed(
    () => this.orders().find(({ order }) => order === this.list().choice().order) ?? orders[0],
  );
  protected readonly place = searchedPlace();
  private readonly levels = searchScope(this.subLevels);
  /** Above all boxes there is one more choice than that of levels. */
  protected readonly scope = computed(
    () => (!this.box()?.objid && this.subLevels() && this.subLevelsLabel()) || this.levels(),
  );
  /** Who looks for something should know that it isn't looked for everywhere. */
  protected readonly isNarrowed = computed(() => this.list().chosen().subLevels === false);
  /** Only an answer tells whether the list has anything. A button that went again with it would take clicks along. */
  protected readonly offersAdding = linkedSignal<boolean | undefined, boolean>({
    source: () => {
      const { answer, failure, underWay } = this.list().loading;
      return !underWay() && (answer() || failure()) ? !this.hasNothing() : undefined;
    },
    computation: (isOffered, before) => isOffered ?? before?.value ?? false,
  });
  protected readonly isPanelOpen = signal(false);

  protected readonly icons = {
    add: mdiPlus,
    list: mdiViewList,
    tiles: mdiViewGridOutline,
  };
  protected readonly views = [
    { view: 'default', label: 'INSIDE_PAGE.APP_FILTERS.TILE_VIEW', icon: this.icons.tiles },
    { view: 'list', label: 'INSIDE_PAGE.APP_FILTERS.LIST_VIEW', icon: this.icons.list },
  ] as const;

  /** Takes away what hides a part of the list. */
  clear(): void {
    void this.list().widen();
    this.field().typeOn();
  }

  protected chooseScope(): void {
    const filtering = this.filtering();
    if (filtering) {
      filtering.open();
    } else {
      this.field().focus();
    }
  }

  protected type(text: string): void {
    if (text && !this.text() && this.subLevelsOnType()) {
      this.subLevels.set(true);
    }
    this.text.set(text);
  }

  /** Everything that is chosen counts, also a text that was typed and not sent yet. */
  protected search(order = this.list().choice().order): void {
    const search = this.text().trim();
    this.searchHistory.remember('app_search_history', search);
    void this.list().restart({ search, order, subLevels: this.subLevels() });
  }

  protected searchDeeper(subLevels: boolean): void {
    this.subLevels.set(subLevels);
    this.search();
  }

  /** Also what was typed or ticked and not sent yet. */
  protected reset(): void {
    void this.list().reset();
    this.text.set(this.searched());
    this.subLevels.set(this.searchedDeeper());
  }

  /** The order counts at once, as one that is chosen in the bar. The text waits there to be sent. */
  protected closePanel(order: Order): void {
    this.isPanelOpen.set(false);
    if (order !== this.list().choice().order) {
      void this.list().restart({ order });
    }
  }
}
