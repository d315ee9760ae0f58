import { Signal, WritableSignal, computed, signal } from '@angular/core';

import { Defaults, applyDefaults, updated } from '../session/with-defaults';
import { Loading } from './loading';
import { changesIn } from './merge-changes';
import type { Identified } from './merged';
import { PageReader, Shown, isBare } from './page-reader';

const ORDERS = ['asc', 'desc', 'datefirst', 'datelast', 'savedorder'] as const;
/**
 * `asc` and `desc` sort by title, or in a table by the column `ListChoice.by`. `datefirst` puts the oldest items first,
 * `datelast` the newest. `savedorder` is the user's own arrangement.
 */
export type Order = (typeof ORDERS)[number];
export const isOrder = (word: string): word is Order => ORDERS.some((order) => order === word);

/** Request parameters that filter a list: their names and values. */
export type ListFilters = Readonly<Record<string, string | readonly string[]>>;

/** Search, order, filters and page size of a list, as chosen by the user. Every value can be written into a URL. */
export interface ListChoice {
  readonly search: string;
  /** Column that a table is sorted by, in ascending (`asc`) or descending `order` (`desc`). Empty for other lists. */
  readonly by: string;
  readonly order: Order;
  /** Whether to include items of the contexts below the open box. */
  readonly subLevels: boolean;
  readonly perPage: number;
  /** Absent if the list isn't filtered. Change them through `PagedList.filterBy`. */
  readonly filters?: ListFilters;
  /** Parameters that select a different list instead of narrowing this one, such as the day of a log. */
  readonly of?: Readonly<Record<string, string>>;
}

export const FIRST_CHOICE: ListChoice = {
  search: '',
  by: '',
  order: 'datelast',
  subLevels: false,
  perPage: 20,
};

/** Options of a `PagedList`, and its initial search, order and filters. */
export interface FirstChoice extends Partial<ListChoice> {
  /** Show only the first page, cut to `perPage` items. */
  readonly isPreview?: boolean;
  /** The service sends the total number of rows with the first page only. */
  readonly isToldOnce?: boolean;
  /** Pages are appended to each other. Opening page 3 from a URL then loads pages 1 to 3. */
  readonly grows?: boolean;
  /** A changed search, order or filter reloads the current page instead of opening the first one. */
  readonly keepsPage?: boolean;
  /** Names that `filters` may contain. The URL keeps these filters only. */
  readonly filterNames?: readonly string[];
}

export interface ListQuery extends ListChoice {
  readonly page: number;
  readonly isPreview?: boolean;
}

/** Converts a query into the request parameters that most lists of the service expect. */
export const pageFields = ({ order, page, perPage, search, isPreview }: ListQuery) => ({
  order_by: order,
  page_number: page,
  per_page: perPage,
  ...(search && { open_search: search }),
  ...(isPreview && { from_summary: 'yes' }),
});

/** Like `pageFields`, for lists that can include the contexts below a box. These also get an empty search. */
export const listFields = (query: ListQuery) => ({
  ...pageFields(query),
  open_search: query.search,
  in_all_child: query.subLevels ? 'yes' : 'no',
});

/**
 * A page of rows. Depending on the list, the service sends the total with every page, with the first one only, or
 * never.
 */
export type ListReply<Row> = readonly Row[] | { data: readonly Row[]; total?: number };

/** Fills in the missing fields of all rows with `defaults`. */
export async function rowsWithDefaults<Row>(
  asked: Promise<ListReply<Row>>,
  defaults: Defaults<NoInfer<Row>>,
): Promise<ListReply<Row>> {
  return withRows(await asked, (row) => applyDefaults(row, defaults));
}

/** Maps the rows of a reply. The service may leave out `data` on an empty page. */
export function withRows<Row, Made>(reply: ListReply<Row>, make: (row: Row) => Made): ListReply<Made> {
  return isBare(reply) ? reply.map(make) : { ...reply, data: (reply.data ?? []).map(make) };
}

/** Reply of most requests that fill a table. */
export interface ItemsPage<Row> {
  readonly items?: readonly Row[];
  readonly total?: number;
}

/** Converts the reply of a table's request into a `ListReply`, and fills in missing fields from `defaults`. */
export async function itemsPage<Row>(
  asked: Promise<ItemsPage<Row>>,
  defaults: Defaults<NoInfer<Row>>,
): Promise<{ data: Row[]; total?: number }> {
  const { items = [], total } = await asked;
  return { data: items.map((row) => applyDefaults(row, defaults)), total };
}

const NOTHING: Shown<never> = { rows: [], page: 1, wasFull: false };

/**
 * A list that is loaded page by page. A new page replaces the one before (`openPage`) or is appended to it (`more`).
 *
 * The rows stay visible while the next answer is loading and if it fails; `loading` then holds the failure, and its
 * `retry` repeats the same request. Only a failed change of `filters` or `of` clears them, since old rows would look
 * like the result of the new filter.
 */
export class PagedList<Row extends Identified> {
  private readonly first: ListChoice;
  private readonly isPreview?: boolean;
  private readonly grows?: boolean;
  private readonly keepsPage?: boolean;
  readonly filterNames: readonly string[];
  readonly firstFilters: ListFilters;
  private readonly wanted: WritableSignal<ListChoice>;
  private readonly shown = signal<Shown<Row>>(NOTHING);
  private readonly reader: PageReader<Row>;
  private readonly adding = signal(false);
  private readonly wantedPage = signal(1);
  /** Changes made to the rows during a request. They are repeated on its answer, which may lack them. */
  private repeated: (() => void)[] = [];

  readonly loading = new Loading<true>().reloadAfterFailedChange(() => this.refresh(true));
  /** The latest search, order and filters, even if their rows are still loading or could not be loaded. */
  readonly choice: Signal<ListChoice>;
  /**
   * The choices that differ from the initial ones. Together with the page number they are enough to restore the list.
   */
  readonly chosen = computed<Partial<ListChoice>>(() => changesIn(this.first, this.choice()) ?? {});
  readonly chosenPage = this.wantedPage.asReadonly();
  readonly items = computed(() => {
    const { rows } = this.shown();
    return this.isPreview ? rows.slice(0, this.choice().perPage) : rows;
  });
  /** Number of the current page. If all rows of the last page are removed, it becomes the number of the page before. */
  readonly page = computed(() => {
    const { page, total, isJoined } = this.shown();
    return total === undefined || isJoined ? page : Math.max(1, Math.min(page, this.pages()));
  });
  /** Number of rows on all pages, or `undefined` if the service doesn't send it. */
  readonly total = computed(() => this.shown().total);
  readonly pages = computed(() => Math.ceil((this.total() ?? 0) / this.choice().perPage));
  readonly hasMore = computed(() => {
    const { total, wasFull } = this.shown();
    return total === undefined ? wasFull : this.items().length < total;
  });
  /** Whether the next page is loading and will be appended to the rows. */
  readonly isGrowing = computed(() => this.loading.underWay() && this.adding());
  /** Whether the service has answered that there are no rows; `false` while loading and after a failure. */
  readonly isEmpty = computed(() => {
    const { answer, failure, underWay } = this.loading;
    return answer() === true && !failure() && !underWay() && this.items().length === 0;
  });

  /** Whether a search, a filter or the exclusion of lower contexts hides rows that the list showed at first. */
  readonly isNarrowed = computed(() => {
    const { search, subLevels, filters } = this.choice();
    const isFiltered = Object.entries(filters ?? {}).some(
      ([name, value]) => value.length > 0 && value !== this.firstFilters[name],
    );
    return search !== '' || isFiltered || (this.first.subLevels && !subLevels);
  });

  constructor(
    request: (query: ListQuery) => Promise<ListReply<Row>>,
    { isPreview, isToldOnce, grows, keepsPage, filterNames = [], ...first }: FirstChoice = {},
  ) {
    this.isPreview = isPreview;
    this.grows = grows;
    this.keepsPage = keepsPage;
    this.filterNames = filterNames;
    this.firstFilters = first.filters ?? {};
    this.first = { ...FIRST_CHOICE, ...first };
    this.wanted = signal(this.first);
    this.choice = this.wanted.asReadonly();
    this.reader = new PageReader(request, this.shown, this.wanted, isToldOnce);
  }

  /** Applies `changes`, and loads the first page or, if the list `keepsPage`, the current one. */
  restart(changes: Partial<ListChoice> = {}): Promise<void> {
    this.wanted.update((choice) => ({ ...choice, ...changes }));
    return this.load(this.keepsPage ? this.wantedPage() : 1);
  }

  /**
   * Sets the filters that `changes` names, removes those whose new value is empty, and reloads the list. All other
   * filters stay. `choice` contains further changes, such as the order.
   */
  filterBy(
    changes: Readonly<Record<string, string | readonly string[] | undefined>>,
    choice: Partial<Omit<ListChoice, 'filters'>> = {},
  ): Promise<void> {
    const filters = Object.entries({ ...this.choice().filters, ...changes }).flatMap(([name, value]) =>
      value?.length ? [[name, value]] : [],
    );
    return this.restart({ ...choice, filters: Object.fromEntries(filters) });
  }

  /** Loads `page` with the settings in `chosen`. All other settings return to their initial values. */
  open(chosen: Partial<ListChoice>, page: number): Promise<void> {
    this.wanted.set({ ...this.first, ...chosen });
    return this.load(page);
  }

  /** Call after the user has created an item. Sorts the newest first to show it at the top, unless the user is searching. */
  showNewest(): Promise<void> {
    return this.restart(this.choice().search ? {} : { order: 'datelast' });
  }

  /**
   * Removes the search, and restores the initial `filters` and `subLevels`, so that all rows of the initial list are
   * visible again.
   */
  widen(): Promise<void> {
    return this.restart({ search: '', subLevels: this.first.subLevels, filters: this.first.filters });
  }

  /** Removes the search, and restores the initial order. All filters stay. */
  clearSearch(): Promise<void> {
    const { by, order } = this.first;
    return this.restart({ search: '', by, order });
  }

  /** Restores the initial search, order and filters, but keeps the page size. */
  reset(): Promise<void> {
    return this.restart({ ...this.first, perPage: this.choice().perPage });
  }

  openPage(page: number): Promise<void> {
    return this.load(this.isShown() ? page : 1);
  }

  /** Changes the page size and opens the page that contains the first visible row. */
  resize(perPage: number): Promise<void> {
    const before = this.isShown() ? (this.page() - 1) * this.choice().perPage : 0;
    this.wanted.update((choice) => ({ ...choice, perPage }));
    return this.load(Math.floor(before / perPage) + 1);
  }

  /**
   * Reloads the current page after others have changed the list. With `isQuiet`, the rows stay as they are if the
   * service doesn't respond.
   */
  refresh(isQuiet = false): Promise<void> {
    return this.loading.underWay()
      ? this.loading.retry(isQuiet)
      : this.load(this.isShown() ? this.page() : 1, { isQuiet });
  }

  /**
   * Call after an item was changed or removed. Reloads the current page if it has become empty, or if it is the last
   * one and the service has moved further rows up to it.
   */
  catchUp(): void {
    const shown = this.items().length;
    const before = (this.page() - 1) * this.choice().perPage;
    const isLastPage = this.page() >= this.pages();
    const hidesSome = (isLastPage || shown === 0) && before + shown < (this.total() ?? 0);
    // The rows of a running request may be older than the change, so repeat it.
    if (this.loading.underWay() || hidesSome) {
      void this.refresh();
    }
  }

  /** Appends the next page. */
  async more(): Promise<void> {
    if (!this.isShown()) {
      await this.load(1);
    } else if (!this.loading.underWay()) {
      await this.load(this.reader.nextPage(), { adding: true });
    }
  }

  /**
   * Puts a new row at the top, whatever its place in the service's order. During a search, only the service knows whether
   * the row matches. After a failure, the list is loaded again: the service may have refused it for lack of rows.
   */
  add(row: Row): void {
    if (this.choice().search) {
      void this.refresh();
    } else {
      this.replace((rows) => [row, ...rows.filter((existing) => existing.id !== row.id)]);
      if (this.loading.failure()) {
        void this.refresh();
      }
    }
  }

  /** Merges `row` into the row with the same id, if that is shown. */
  change(row: Partial<Row> & Identified): void {
    this.replace((rows) =>
      rows.map((existing) => (existing.id === row.id ? updated<Row>(existing, row) : existing)),
    );
  }

  remove(id: Row['id']): void {
    this.replace((rows) => rows.filter((existing) => existing.id !== id));
  }

  /** Empties the list and restores the initial search, order and filters, without loading. */
  clear(): void {
    this.loading.clear();
    this.wanted.set(this.first);
    this.shown.set(NOTHING);
  }

  /** Whether the visible rows match the current search, order and filters. After a failed change they don't. */
  isShown(): boolean {
    return this.shown().choice === this.wanted();
  }

  /** Whether the visible rows were loaded with other `filters`, or belong to a different list (`of`). */
  private isOfAnother({ filters = {}, of }: ListChoice): boolean {
    const { choice } = this.shown();
    return !!choice && !!changesIn({ filters: choice.filters ?? {}, of: choice.of }, { filters, of });
  }

  private load(page: number, { adding = false, isQuiet = false } = {}): Promise<void> {
    const choice = this.wanted();
    const isNext = !adding && !this.grows && this.isShown() && page === this.page() + 1;
    const seen = isNext && this.shown().removed ? this.items() : undefined;
    const isLong = this.grows || (this.shown().isJoined && this.isShown() && page === this.page());
    this.adding.set(adding);
    if (!adding || this.grows) {
      this.wantedPage.set(page);
    }
    return this.loading.ask(async (abortSignal) => {
      this.repeated = [];
      const query = { ...choice, page, isPreview: this.isPreview };
      const asked = seen
        ? this.reader.readOn(query, seen)
        : adding
          ? this.reader.readNew(query)
          : isLong
            ? this.reader.readUpTo(query)
            : this.reader.read(query, false);
      const answer = await asked.catch((failure) => {
        if (!abortSignal.aborted && this.isOfAnother(choice)) {
          this.shown.set(NOTHING);
        }
        throw failure;
      });
      if (!abortSignal.aborted) {
        this.shown.set({ ...(adding ? this.reader.joined(answer, this.items()) : answer), choice });
        this.repeated.forEach((repeat) => repeat());
      }
      return true;
    }, isQuiet);
  }

  private replace(change: (rows: readonly Row[]) => readonly Row[]): void {
    const replace = () =>
      this.shown.update((shown) => {
        const rows = change(shown.rows);
        const total = shown.total === undefined ? undefined : shown.total + rows.length - shown.rows.length;
        const removed = (shown.removed ?? 0) + Math.max(0, shown.rows.length - rows.length);
        return { ...shown, rows, total, removed };
      });
    if (this.loading.underWay()) {
      this.repeated.push(replace);
    }
    replace();
  }
}
