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
import { focusStays } from '../focus-beside';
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
 * Toolbar above a list: a search field, filters, the order, a switch between tiles and rows, and a button to add an
 * item. Apps can project another button into it, and a panel with filters that opens below it.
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
  /**
   * Label of the filter "Sublevels", which includes items of the contexts below the open box. Absent if the list has no
   * such filter.
   */
  readonly subLevelsLabel = input<string>();
  /** Whether typing a search text switches the filter "Sublevels" on. */
  readonly subLevelsOnType = input(false);
  /** Whether to tell if the search covers the boxes below. Only the service knows that for some lists. */
  readonly hasScope = input(true);
  readonly isSortable = input(true);
  /** Whether the user can arrange the items by hand. The toolbar then offers this arrangement as an order. */
  readonly hasSavedOrder = input(false);
  /** Whether the items are shown as tiles or as rows. Absent if the user can't choose. */
  readonly view = model<ListView>();
  /** Label of the button to add an item. Absent if the user can't add any. */
  readonly buttonLabel = input<string>();
  /**
   * Whether the list is empty. The toolbar then has nothing to arrange, and no button to add an item, since an empty list
   * shows its own.
   */
  readonly hasNothing = input(false);
  readonly added = output();

  private readonly searched = computed(() => this.list().choice().search);
  private readonly searchedDeeper = computed(() => this.list().choice().subLevels);
  /** Text in the search field. If the user has not searched for it yet, it stays when the list reloads. */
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
  /**
   * Describes what the search covers, such as "In this Oxel". In the list of all Oxels, `subLevels` has another
   * meaning: it limits the list to one brand, and `subLevelsLabel` says so.
   */
  protected readonly scope = computed(
    () => (!this.box()?.objid && this.subLevels() && this.subLevelsLabel()) || this.levels(),
  );
  /**
   * Whether the user has excluded the contexts below the open box. The filter button is highlighted in this case, since
   * a search may miss items.
   */
  protected readonly isNarrowed = computed(() => this.list().chosen().subLevels === false);
  /**
   * Whether the list has items; `undefined` until the first response. The value changes only after a response: a button that
   * disappears again while the list is loading would lose clicks.
   */
  protected readonly isFilled = linkedSignal<boolean | undefined, boolean | undefined>({
    source: () => {
      const { answer, failure, underWay } = this.list().loading;
      return !underWay() && (answer() || failure()) ? !this.hasNothing() : undefined;
    },
    computation: (isFilled, before) => isFilled ?? before?.value,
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

  constructor() {
    focusStays(this.isFilled);
  }

  /** Resets the search text and the filters, which may hide items of the list, and focuses the search field. */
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

  /**
   * Reloads the list with the given order, the filter "Sublevels" and the text in the search field, even if the user
   * has not submitted that text.
   */
  protected search(order = this.list().choice().order): void {
    const search = this.text().trim();
    this.searchHistory.remember('app_search_history', search);
    void this.list().restart({ search, order, subLevels: this.subLevels() });
  }

  protected searchDeeper(subLevels: boolean): void {
    this.subLevels.set(subLevels);
    this.search();
  }

  /**
   * Resets the search text and the order. The filters stay as the user has set them. If typing has switched "Sublevels" on,
   * that is reset, too.
   */
  protected clearText(): void {
    if (this.subLevelsOnType()) {
      this.reset();
    } else {
      void this.list().clearSearch();
    }
  }

  /** Resets the search text, the filter and the order, including text and a filter that were not applied yet. */
  protected reset(): void {
    void this.list().reset();
    this.text.set(this.searched());
    this.subLevels.set(this.searchedDeeper());
  }

  /**
   * Closes the search panel that fills the screen of a phone, and applies the order selected there. Text and filter
   * take effect only with a search.
   */
  protected closePanel(order: Order): void {
    this.isPanelOpen.set(false);
    if (order !== this.list().choice().order) {
      void this.list().restart({ order });
    }
  }
}
