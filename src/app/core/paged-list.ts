import { Signal, WritableSignal, computed, signal } from '@angular/core';

import { Blank, fill } from '../session/filled';
import { changesIn } from './beside-others';
import { sameId } from './ids';
import { Loading } from './loading';
import { Identified, merged } from './merged';

const ORDERS = ['asc', 'desc', 'datefirst', 'datelast', 'savedorder'] as const;
/** By title, by creation, or as the user has arranged them. */
export type Order = (typeof ORDERS)[number];
export const isOrder = (word: string): word is Order => ORDERS.some((order) => order === word);

/** What the user wants to see. All of it can stand in an address. */
export interface ListChoice {
  readonly search: string;
  /** The column that a table is ordered by; `order` then says which way. */
  readonly by: string;
  readonly order: Order;
  /** What lies deeper is listed too. */
  readonly subLevels: boolean;
  readonly perPage: number;
  /** Whatever else the list can be asked for, as its request knows it. Absent: for nothing more. */
  readonly filters?: Readonly<Record<string, string | readonly string[]>>;
  /** What all of the list belongs to, where the page lets one choose that too, such as a day. It leaves nothing out. */
  readonly of?: Readonly<Record<string, string>>;
}

export const FIRST_CHOICE: ListChoice = {
  search: '',
  by: '',
  order: 'datelast',
  subLevels: false,
  perPage: 20,
};

/** How a list begins. */
export interface FirstChoice extends Partial<ListChoice> {
  /** Nothing but the first few is ever shown. */
  readonly isPreview?: boolean;
  /** The service tells the total with the first page alone. */
  readonly isToldOnce?: boolean;
  /** The pages of the list add up. Whoever comes back to the third one finds all three. */
  readonly grows?: boolean;
  /** Another order goes on from the same page, not from the first. */
  readonly keepsPage?: boolean;
  /** Of all that `filters` may hold. */
  readonly filterNames?: readonly string[];
}

export interface ListQuery extends ListChoice {
  readonly page: number;
  readonly isPreview?: boolean;
}

/** As most lists of the service want to be asked. */
export const pageFields = ({ order, page, perPage, search, isPreview }: ListQuery) => ({
  order_by: order,
  page_number: page,
  per_page: perPage,
  open_search: search,
  ...(isPreview && { from_summary: 'yes' }),
});

/** As those that can reach deeper want it. */
export const listFields = (query: ListQuery) => ({
  ...pageFields(query),
  in_all_child: query.subLevels ? 'yes' : 'no',
});

/** Some lists tell their total with every page, some with the first alone, some never. */
export type ListReply<Row> = readonly Row[] | { data: readonly Row[]; total: number };

/** The rows of a reply, each with what `blank` holds where the service says nothing. */
export async function filledRows<Row>(
  asked: Promise<ListReply<Row>>,
  blank: Blank<NoInfer<Row>>,
): Promise<ListReply<Row>> {
  return withRows(await asked, (row) => fill(row, blank));
}

/** Each row made into another one. Pages without any may have no list at all. */
export function withRows<Row, Made>(reply: ListReply<Row>, make: (row: Row) => Made): ListReply<Made> {
  return isBare(reply) ? reply.map(make) : { ...reply, data: (reply.data ?? []).map(make) };
}

/** What most lists of tables answer with. */
export interface ItemsPage<Row> {
  readonly items?: readonly Row[];
  readonly total?: number;
}

/** The same, as tables want it. */
export async function itemsPage<Row>(
  asked: Promise<ItemsPage<Row>>,
  blank: Blank<NoInfer<Row>>,
): Promise<{ data: Row[]; total: number }> {
  const { items = [], total = items.length } = await asked;
  return { data: items.map((row) => fill(row, blank)), total: Number(total) };
}

const isBare = <Row>(reply: ListReply<Row>): reply is readonly Row[] => Array.isArray(reply);

interface Shown<Row> {
  readonly rows: readonly Row[];
  readonly page: number;
  readonly total?: number;
  /** Whether the last page that came was full. */
  readonly wasFull: boolean;
  readonly choice?: ListChoice;
  /** Some have left since: as many of the next page now belong to this one. */
  readonly hasGaps?: boolean;
}

/** The most pages that are asked for at once: an address may name any number. */
const MOST_AT_ONCE = 20;

const NOTHING: Shown<never> = { rows: [], page: 1, wasFull: false };

/**
 * A list that comes page by page. Pages either follow each other (`openPage`) or add up (`more`). What is
 * shown stays until the next answer has come, also when none does: `loading` then tells why, and its
 * `retry` asks for the very same page. Only rows of another day or filter go then: they would be taken for those of the
 * new one.
 */
export class PagedList<Row extends Identified> {
  private readonly first: ListChoice;
  private readonly isPreview?: boolean;
  private readonly isToldOnce?: boolean;
  private readonly grows?: boolean;
  private readonly keepsPage?: boolean;
  readonly filterNames: readonly string[];
  readonly firstFilters: NonNullable<ListChoice['filters']>;
  private readonly wanted: WritableSignal<ListChoice>;
  private readonly shown = signal<Shown<Row>>(NOTHING);
  private readonly adding = signal(false);
  private readonly wantedPage = signal(1);
  /** What was done while an answer is on its way, to be done to that as well: it may not tell of it yet. */
  private repeated: (() => void)[] = [];

  readonly loading = new Loading<true>();
  /** Also while it is on its way, and when it did not come. */
  readonly choice: Signal<ListChoice>;
  /** What of it was not so at first. With the page, it is enough to come back to what is wanted now. */
  readonly chosen = computed<Partial<ListChoice>>(() => changesIn(this.first, this.choice()) ?? {});
  readonly chosenPage = this.wantedPage.asReadonly();
  readonly items = computed(() => {
    const { rows } = this.shown();
    return this.isPreview ? rows.slice(0, this.choice().perPage) : rows;
  });
  /** The last one is gone as soon as its last item has left. */
  readonly page = computed(() => {
    const { page, total } = this.shown();
    return total === undefined ? page : Math.max(1, Math.min(page, this.pages()));
  });
  /** Of all pages together, where the service tells it. */
  readonly total = computed(() => this.shown().total);
  readonly pages = computed(() => Math.ceil((this.total() ?? 0) / this.choice().perPage));
  readonly hasMore = computed(() => {
    const { total, wasFull } = this.shown();
    return total === undefined ? wasFull : this.items().length < total;
  });
  /** What is on its way will stand behind what is shown, not in the place of it. */
  readonly isGrowing = computed(() => this.loading.underWay() && this.adding());
  /** Only an answer can tell that there is nothing. */
  readonly isEmpty = computed(() => {
    const { answer, failure, underWay } = this.loading;
    return answer() === true && !failure() && !underWay() && this.items().length === 0;
  });

  /** Something is left out that was there at first. */
  readonly isNarrowed = computed(() => {
    const { search, subLevels, filters } = this.choice();
    const isFiltered = Object.entries(filters ?? {}).some(
      ([name, value]) => value.length > 0 && value !== this.firstFilters[name],
    );
    return search !== '' || isFiltered || (this.first.subLevels && !subLevels);
  });

  constructor(
    private readonly request: (query: ListQuery) => Promise<ListReply<Row>>,
    { isPreview, isToldOnce, grows, keepsPage, filterNames = [], ...first }: FirstChoice = {},
  ) {
    this.isPreview = isPreview;
    this.isToldOnce = isToldOnce;
    this.grows = grows;
    this.keepsPage = keepsPage;
    this.filterNames = filterNames;
    this.firstFilters = first.filters ?? {};
    this.first = { ...FIRST_CHOICE, ...first };
    this.wanted = signal(this.first);
    this.choice = this.wanted.asReadonly();
  }

  /** From the first page on, unless it `keepsPage`. Whatever is not chosen anew stays as it was. */
  restart(changes: Partial<ListChoice> = {}): Promise<void> {
    this.wanted.update((choice) => ({ ...choice, ...changes }));
    return this.load(this.keepsPage ? this.wantedPage() : 1);
  }

  /** Whatever is not named is as it was at first. */
  open(chosen: Partial<ListChoice>, page: number): Promise<void> {
    this.wanted.set({ ...this.first, ...chosen });
    return this.load(page);
  }

  /** Takes away what hides a part of the list. */
  widen(): Promise<void> {
    return this.restart({ search: '', subLevels: this.first.subLevels, filters: this.first.filters });
  }

  /** The whole list, as it was at first. Filters have a place and an end of their own. */
  reset(): Promise<void> {
    return this.restart({ ...this.first, perPage: this.choice().perPage });
  }

  openPage(page: number): Promise<void> {
    return this.load(this.isShown() ? page : 1);
  }

  /** To the page of that size on which the first item in sight stands. */
  resize(perPage: number): Promise<void> {
    const before = this.isShown() ? (this.page() - 1) * this.choice().perPage : 0;
    this.wanted.update((choice) => ({ ...choice, perPage }));
    return this.load(Math.floor(before / perPage) + 1);
  }

  /** Others have added or deleted. The page that is on its way already is still the one that was asked for. */
  refresh(): Promise<void> {
    return this.loading.underWay() ? this.loading.retry() : this.openPage(this.page());
  }

  /**
   * After a change or a removal. What is on its way may still tell of things as they were; and others may have moved up,
   * with no page left to see them on.
   */
  catchUp(): void {
    const shown = this.items().length;
    const before = (this.page() - 1) * this.choice().perPage;
    const isLastPage = this.page() >= this.pages();
    const hidesSome = (isLastPage || shown === 0) && before + shown < (this.total() ?? 0);
    if (this.loading.underWay() || hidesSome) {
      void this.refresh();
    }
  }

  /** Counted from what is there: where items have left, the next page begins earlier than its number says. */
  async more(): Promise<void> {
    if (!this.isShown()) {
      await this.load(1);
    } else if (!this.loading.underWay()) {
      await this.load(Math.floor(this.items().length / this.choice().perPage) + 1, true);
    }
  }

  /** Shown first, wherever it may stand in the whole list. */
  add(row: Row): void {
    this.replace((rows) => [row, ...rows.filter((held) => !sameId(held.id, row.id))]);
  }

  /** One that is not shown changes nothing. */
  change(row: Partial<Row> & Identified): void {
    this.replace((rows) => rows.map((held) => (sameId(held.id, row.id) ? { ...held, ...row } : held)));
  }

  remove(id: Row['id']): void {
    this.replace((rows) => rows.filter((held) => !sameId(held.id, id)));
  }

  /** Forgets everything; the next list begins as the first one did. */
  clear(): void {
    this.loading.clear();
    this.wanted.set(this.first);
    this.shown.set(NOTHING);
  }

  /** The answer to another choice may have failed: its pages do not go on from those on the screen. */
  private isShown(): boolean {
    return this.shown().choice === this.wanted();
  }

  private isOfAnother({ filters, of }: ListChoice): boolean {
    const { choice } = this.shown();
    return !!choice && !!changesIn({ filters: choice.filters, of: choice.of }, { filters, of });
  }

  private load(page: number, adding = false): Promise<void> {
    const choice = this.wanted();
    const isNext = !adding && !this.grows && this.isShown() && page === this.page() + 1;
    const seen = isNext && this.shown().hasGaps ? this.items() : undefined;
    this.adding.set(adding);
    if (!adding || this.grows) {
      this.wantedPage.set(page);
    }
    return this.loading.ask(async (left) => {
      this.repeated = [];
      const query = { ...choice, page, isPreview: this.isPreview };
      const asked = seen
        ? this.readOn(query, seen)
        : this.grows && !adding
          ? this.readUpTo(query)
          : this.read(query, adding);
      const answer = await asked.catch((failure) => {
        if (!left.aborted && this.isOfAnother(choice)) {
          this.shown.set(NOTHING);
        }
        throw failure;
      });
      if (!left.aborted) {
        this.shown.set({ ...(adding ? this.joined(answer, this.items()) : answer), choice });
        this.repeated.forEach((repeat) => repeat());
      }
      return true;
    });
  }

  private async read(query: ListQuery, adding: boolean): Promise<Shown<Row>> {
    const readFirst = () => this.read({ ...query, page: 1 }, false);
    const isFurther = query.page > 1 && !adding;
    // The first page is asked for together with the wanted one, which comes no later for that.
    const isUncounted = isFurther && this.isToldOnce && this.knownTotal() === undefined;
    const [reply, first] = await Promise.all([this.request(query), isUncounted ? readFirst() : undefined]);
    const { data: rows = [], total: told } = isBare(reply)
      ? { data: reply, total: query.page > 1 ? (first?.total ?? this.knownTotal()) : undefined }
      : reply;
    if (rows.length === 0 && isFurther) {
      return this.readLast(query, first ?? (await readFirst()));
    }
    const total = told === undefined ? undefined : Number(told);
    const wasFull = rows.length >= query.perPage;
    // Where others have added some, a full page is not the last any more. Only the first one tells.
    const isOld =
      isBare(reply) && !first && wasFull && total !== undefined && total <= query.page * query.perPage;
    return { rows, total: isOld ? (await readFirst()).total : total, page: query.page, wasFull };
  }

  /** Another search has another total, another size of pages has not. */
  private knownTotal(): number | undefined {
    const { choice, total } = this.shown();
    const perPage = 0;
    return choice && changesIn({ ...choice, perPage }, { ...this.wanted(), perPage }) ? undefined : total;
  }

  /** Reads all pages up to the wanted one at the same time. */
  private async readUpTo(query: ListQuery): Promise<Shown<Row>> {
    const numbers = Array.from({ length: Math.min(query.page, MOST_AT_ONCE) }, (_, index) => index + 1);
    const pages = await Promise.all(numbers.map((page) => this.read({ ...query, page }, true)));
    return pages.reduce((before, next) => this.joined(next, before.rows));
  }

  /** Begins with what has moved up to the page before: nobody who only turns pages would ever see it. */
  private async readOn(query: ListQuery, seen: readonly Row[]): Promise<Shown<Row>> {
    const [next, before] = await Promise.all([
      this.read(query, false),
      this.read({ ...query, page: query.page - 1 }, false),
    ]);
    const known = [...seen, ...next.rows];
    const missed = before.rows.filter(({ id }) => !known.some((row) => sameId(row.id, id)));
    return { ...next, rows: [...missed, ...next.rows] };
  }

  /** The page has vanished since its number was shown. The first one tells how many are left. */
  private async readLast(query: ListQuery, first: Shown<Row>): Promise<Shown<Row>> {
    const last = Math.ceil((first.total ?? 0) / query.perPage);
    return last > 1 && last < query.page
      ? { ...(await this.read({ ...query, page: last }, false)), total: first.total }
      : first;
  }

  private joined(next: Shown<Row>, before: readonly Row[]): Shown<Row> {
    const rows = merged(before, next.rows, (_, row) => row);
    // Nothing more has come, whatever the first page promised.
    const isEnd = next.rows.length === 0 && next.total !== undefined;
    return { ...next, rows, total: isEnd ? rows.length : next.total };
  }

  private replace(change: (rows: readonly Row[]) => readonly Row[]): void {
    const replace = () =>
      this.shown.update((shown) => {
        const rows = change(shown.rows);
        const total = shown.total === undefined ? undefined : shown.total + rows.length - shown.rows.length;
        return { ...shown, rows, total, hasGaps: shown.hasGaps || rows.length < shown.rows.length };
      });
    if (this.loading.underWay()) {
      this.repeated.push(replace);
    }
    replace();
  }
}
