import { computed, signal } from '@angular/core';

import type { Loading } from '../../core/loading';
import type { Identified } from '../../core/merged';
import { FIRST_CHOICE, ListChoice } from '../../core/paged-list';

export interface HeldChoice<Row> extends ListChoice {
  readonly by: '' | (keyof Row & string);
}

/** Where rows stand that are not all there are. */
interface Place {
  readonly page: number;
  /** Of all pages together. */
  readonly total: number;
}

const words = new Intl.Collator(undefined, { numeric: true });

/** Rows that came all at once. Where `PagedList` asks the service for an order or a page, this one sees to it itself. */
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

  /** On a single page, unless `first` tells how many fit on one. */
  constructor(
    readonly loading: Loading<unknown>,
    private readonly rows: () => readonly Row[],
    first: Partial<HeldChoice<Row>> = {},
  ) {
    this.wanted.update((choice) => ({ ...choice, ...first }));
  }

  /** Nothing where all of them are here. */
  protected place(): Place | undefined {
    return undefined;
  }

  restart(changes: Partial<ListChoice>): void {
    this.wanted.update((choice) => ({ ...choice, ...changes }));
    this.wantedPage.set(1);
  }

  openPage(page: number): void {
    this.wantedPage.set(page);
  }

  /** To the page of that size on which the first row in sight stands. */
  resize(perPage: number): void {
    const before = (this.page() - 1) * this.choice().perPage;
    this.wanted.update((choice) => ({ ...choice, perPage }));
    this.wantedPage.set(Math.floor(before / perPage) + 1);
  }
}

/** What is missing comes first. */
function compare(one: unknown, other: unknown): number {
  return typeof one === 'number' && typeof other === 'number'
    ? one - other
    : words.compare(String(one ?? ''), String(other ?? ''));
}
