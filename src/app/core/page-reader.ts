import type { Signal } from '@angular/core';

import { changesIn } from './merge-changes';
import { Identified, merged } from './merged';
import type { ListChoice, ListQuery, ListReply } from './paged-list';

/** The rows that a `PagedList` shows. */
export interface Shown<Row> {
  readonly rows: readonly Row[];
  readonly page: number;
  readonly total?: number;
  /** Whether the last loaded page had `perPage` rows, so that another one may follow. */
  readonly wasFull: boolean;
  readonly choice?: ListChoice;
  /**
   * Number of rows that were removed since loading. The service has then moved as many rows of the next page up to this
   * one.
   */
  readonly removed?: number;
  /** Whether these are the rows of several pages. */
  readonly isJoined?: boolean;
}

/** Maximum number of pages that a growing list loads at once, since a URL may name any page number. */
const MOST_AT_ONCE = 20;

export const isBare = <Row>(reply: ListReply<Row>): reply is readonly Row[] => Array.isArray(reply);

/**
 * Reads pages for a `PagedList`. Rows are added and removed between two requests, so that pages repeat rows or lack some, and
 * the total may be missing or old.
 */
export class PageReader<Row extends Identified> {
  constructor(
    private readonly request: (query: ListQuery) => Promise<ListReply<Row>>,
    private readonly shown: Signal<Shown<Row>>,
    private readonly wanted: Signal<ListChoice>,
    /** Whether the service sends the total number of rows with the first page only. */
    private readonly isToldOnce = false,
  ) {}

  /**
   * Number of the page to append. If rows were removed, the service has moved later ones up, so this is the page that has
   * the first of those.
   */
  nextPage(): number {
    const { rows, page, removed = 0 } = this.shown();
    // Don't calculate with `perPage`: the service may send longer or shorter pages.
    return Math.floor((page * rows.length) / Math.max(1, rows.length + removed)) + 1;
  }

  async read(query: ListQuery, adding: boolean): Promise<Shown<Row>> {
    const readFirst = () => this.read({ ...query, page: 1 }, false);
    const isFurther = query.page > 1 && !adding;
    // Get the missing total from the first page, in parallel with the requested one.
    const isUncounted = isFurther && this.isToldOnce && this.knownTotal() === undefined;
    const [reply, first] = await Promise.all([this.request(query), isUncounted ? readFirst() : undefined]);
    const { data: rows = [], total: sentTotal } = isBare(reply) ? { data: reply } : reply;
    if (rows.length === 0 && isFurther) {
      return this.readLast(query, first ?? (await readFirst()));
    }
    const knownTotal = query.page > 1 ? (first?.total ?? this.knownTotal()) : undefined;
    const total = sentTotal === undefined ? knownTotal : Number(sentTotal);
    const wasFull = rows.length >= query.perPage;
    // If the last page is full, rows may have been added since the total was sent. Ask the first page for the new
    // total.
    const isOld =
      sentTotal === undefined &&
      !first &&
      wasFull &&
      total !== undefined &&
      total <= query.page * query.perPage;
    return { rows, total: isOld ? (await readFirst()).total : total, page: query.page, wasFull };
  }

  /**
   * Loads the next page or, if the list already contains all of its rows, the first one after it with a new row. Pages
   * repeat rows if others have added some before them.
   */
  async readNew(query: ListQuery, page = this.nextPage(), before?: Shown<Row>): Promise<Shown<Row>> {
    const { removed = 0 } = this.shown();
    const next = await this.read({ ...query, page }, true);
    if ((this.shown().removed ?? 0) > removed) {
      // Later rows have moved up during the request, so that one of them may be missing.
      return this.readNew(query);
    }
    const known = new Set(this.shown().rows.map(({ id }) => id));
    const isRepeated = next.rows.length > 0 && next.rows.every(({ id }) => known.has(id));
    if (!isRepeated) {
      return next;
    }
    // Two equal pages in a row mean that the service has no further ones.
    const isEnd = next.rows[0].id === before?.rows[0].id;
    return isEnd ? { ...next, rows: [], wasFull: false } : this.readNew(query, page + 1, next);
  }

  /** Loads all pages up to the requested one in parallel. */
  async readUpTo(query: ListQuery): Promise<Shown<Row>> {
    const numbers = Array.from({ length: Math.min(query.page, MOST_AT_ONCE) }, (_, index) => index + 1);
    const pages = await Promise.all(numbers.map((page) => this.read({ ...query, page }, true)));
    // The service may send the total with the first page only.
    const [{ total }] = pages;
    return pages.reduce((before, next) => this.joined({ ...next, total }, before.rows));
  }

  /**
   * Opens the next page after rows were removed from the current one. Other rows have then moved up to the current
   * page. They are shown above those of the next page, since the user would miss them otherwise.
   */
  async readOn(query: ListQuery, seen: readonly Row[]): Promise<Shown<Row>> {
    const [next, before] = await Promise.all([
      this.read(query, false),
      this.read({ ...query, page: query.page - 1 }, false),
    ]);
    const known = [...seen, ...next.rows];
    const missed = before.rows.filter(({ id }) => !known.some((row) => row.id === id));
    return { ...next, rows: [...missed, ...next.rows] };
  }

  joined(next: Shown<Row>, before: readonly Row[]): Shown<Row> {
    const rows = merged(before, next.rows, (_, row) => row);
    // An empty page is the end, even if the total promised more rows.
    const isEnd = next.rows.length === 0 && next.total !== undefined;
    return { ...next, rows, total: isEnd ? rows.length : next.total, isJoined: true };
  }

  /**
   * The total that the service has sent. `undefined` if the search, order or filters have changed since then, because
   * the total may be different now.
   */
  private knownTotal(): number | undefined {
    const { choice, total } = this.shown();
    const perPage = 0;
    return choice && changesIn({ ...choice, perPage }, { ...this.wanted(), perPage }) ? undefined : total;
  }

  /** Opens the last page instead of a requested page that no longer exists. `first` tells how many rows are left. */
  private async readLast(query: ListQuery, first: Shown<Row>): Promise<Shown<Row>> {
    const last = Math.ceil((first.total ?? 0) / query.perPage);
    return last > 1 && last < query.page
      ? { ...(await this.read({ ...query, page: last }, false)), total: first.total }
      : first;
  }
}
