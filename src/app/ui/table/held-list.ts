import { computed, signal } from '@angular/core';

import type { Loading } from '../../core/loading';
import type { Identified } from '../../core/merged';
import { FIRST_CHOICE, ListChoice } from '../../core/paged-list';

export interface HeldChoice<Row> extends ListChoice {
  readonly by: '' | (keyof Row & string);
}

/** Position of the loaded rows within a list that has more of them. */
interface PagePosition {
  readonly page: number;
  /** Number of rows on all pages. */
  readonly total: number;
}

const collator = new Intl.Collator(undefined, { numeric: true });

/**
 * List whose rows have all been loaded at once. It sorts them and divides them into pages itself, while a `PagedList`
 * leaves that to the service.
 */
export class HeldList<Row extends Identified> {
  private readonly wanted = signal<ListChoice>({ ...FIRST_CHOICE, perPage: Infinity });
  protected readonly wantedPage = signal(1);
  private readonly sorted = computed(() => {
    const { by, order } = this.choice();
    const sign = order === 'desc' ? -1 : 1;
    return by ? [...this.rows()].sort((one, other) => sign * compare(one[by], other[by])) : this.rows();
  });

  readonly choice = computed(() => this.wanted() as HeldChoice<Row>);
  readonly total = computed(() => this.place()?.total ?? this.rows().length);
  readonly pages = computed(() => Math.ceil(this.total() / this.choice().perPage));
  readonly page = computed(
    () => this.place()?.page ?? Math.max(1, Math.min(this.wantedPage(), this.pages())),
  );
  readonly items = computed(() => {
    const { perPage } = this.choice();
    return this.place()
      ? this.sorted()
      : this.sorted().slice((this.page() - 1) * perPage, this.page() * perPage);
  });
  readonly isEmpty = computed(() => {
    const { answer, failure, underWay } = this.loading;
    return answer() !== undefined && !failure() && !underWay() && this.total() === 0;
  });

  /** Shows all rows on a single page, unless `first` contains a page size. */
  constructor(
    readonly loading: Loading<unknown>,
    private readonly rows: () => readonly Row[],
    first: Partial<HeldChoice<Row>> = {},
  ) {
    this.wanted.update((choice) => ({ ...choice, ...first }));
  }

  /**
   * Returns the position of the loaded rows in the whole list, or `undefined` if all rows are loaded. Overridden by
   * lists that may load only some of their rows.
   */
  protected place(): PagePosition | undefined {
    return undefined;
  }

  restart(changes: Partial<ListChoice>): void {
    this.wanted.update((choice) => ({ ...choice, ...changes }));
    this.wantedPage.set(1);
  }

  openPage(page: number): void {
    this.wantedPage.set(page);
  }

  /** Changes the page size, and opens the page that contains the first row of the current one. */
  resize(perPage: number): void {
    const before = (this.page() - 1) * this.choice().perPage;
    this.wanted.update((choice) => ({ ...choice, perPage }));
    this.wantedPage.set(Math.floor(before / perPage) + 1);
  }
}

/** Missing values are sorted before all others. */
function compare(one: unknown, other: unknown): number {
  return typeof one === 'number' && typeof other === 'number'
    ? one - other
    : collator.compare(String(one ?? ''), String(other ?? ''));
}
