/*
 * Tests `PagedList` and the reader behind it against a service simulated in memory. Most tests
 * load a first page with `restart`, alter the service's rows or its next answer, call the list
 * again, then compare its signals and the recorded queries with what they expect. Since `Source`
 * doesn't learn of rows that a test adds to or removes from the list, a test that needs both sides
 * to agree must change both. Some tests build their own list with an inline service, where
 * `Source` can't send the replies they need.
 */
import { TestBed } from '@angular/core/testing';

import { FailedChanges } from './failed-changes';
import { FirstChoice, ListQuery, PagedList } from './paged-list';

interface Row {
  id: number;
  /**
   * `Source` never sends a name, so a name in the list can only come from a local `change`.
   */
  name?: string;
}

/** A service with `size` rows. Unless `told` is false, it sends the total with the first page. */
class Source {
  size = 0;
  told = true;
  readonly asked: ListQuery[] = [];
  /**
   * Delays or refuses one request: `answer` waits for this promise. Set it directly before the
   * call that it is meant for.
   */
  next: Promise<unknown> = Promise.resolve();

  readonly list: PagedList<Row>;

  constructor(first: FirstChoice = {}) {
    // The list is created with the injector of `TestBed`, from which the last test also gets
    // `FailedChanges`. `first` comes last, so that a test can override the page size and order.
    this.list = TestBed.runInInjectionContext(
      () => new PagedList<Row>((query) => this.answer(query), { perPage: 10, order: 'datefirst', ...first }),
    );
  }

  get ids(): number[] {
    return this.list.items().map(({ id }) => id);
  }

  private async answer(query: ListQuery): Promise<Row[] | { data: Row[]; total: number }> {
    this.asked.push(query);
    // Both values are taken before waiting. A delayed answer therefore has the rows from the time
    // of its request, even if the test changes `size` meanwhile, and `next` affects no second
    // request.
    const { size, next } = this;
    this.next = Promise.resolve();
    await next;
    const first = (query.page - 1) * query.perPage;
    const data = Array.from({ length: size }, (_, index) => ({ id: index + 1 })).slice(
      first,
      first + query.perPage,
    );
    // Later pages are bare arrays, so the list has to remember the total of the first page or ask
    // for it again.
    return this.told && query.page === 1 ? { data, total: size } : data;
  }
}

const refusal = (): Promise<never> => Promise.reject({ error: 'Manutenzione' });

describe('a paged list', () => {
  let source: Source;

  beforeEach(() => {
    source = new Source();
    source.size = 35;
  });

  it('shows a new item first, whatever the order was, but leaves a search as it is', async () => {
    await source.list.restart({ order: 'asc' });
    await source.list.openPage(2);
    await source.list.showNewest();
    // `datelast` is neither the order chosen here nor the initial one of `Source`, so only
    // `showNewest` can have set it.
    expect(source.asked.at(-1)).toMatchObject({ order: 'datelast', page: 1 });
    await source.list.restart({ order: 'asc', search: 'Torta' });
    await source.list.showNewest();
    expect(source.asked.at(-1)).toMatchObject({ order: 'asc', search: 'Torta' });
  });

  it('keeps the first visible row when the page size changes', async () => {
    await source.list.restart();
    await source.list.openPage(3);
    // Page 3 starts after 20 rows, and floor(20 / 15) + 1 = 2. The new page 2 holds rows 16 to 30,
    // so row 21 stays visible, though no longer at the top.
    await source.list.resize(15);
    expect([source.list.page(), source.ids[0], source.list.total()]).toEqual([2, 16, 35]);
    await source.list.resize(50);
    expect([source.list.page(), source.ids.length]).toEqual([1, 35]);
  });

  it('opens the last page if the requested one no longer exists', async () => {
    await source.list.restart();
    source.size = 12;
    // Page 4 is empty, so the reader asks the first page for the total, 12, and opens page ceil(12
    // / 10) = 2 instead.
    await source.list.openPage(4);
    expect(source.ids).toEqual([11, 12]);
    expect([source.list.page(), source.list.pages(), source.list.total()]).toEqual([2, 2, 12]);

    source.size = 0;
    // With a total of 0 there is no last page to open, and the answer for the first page is shown
    // as it is.
    await source.list.openPage(2);
    expect([source.list.page(), source.list.isEmpty()]).toEqual([1, true]);
  });

  it('moves to the page before when the only row of the last page is removed, and updates the total', async () => {
    source.size = 21;
    await source.list.restart();
    await source.list.openPage(3);
    source.size = 20;
    // The total falls from 21 to 20, which leaves two pages. `page` is limited to that number, so
    // it changes from 3 to 2 before anything is loaded.
    source.list.remove(21);
    expect([source.list.page(), source.list.pages()]).toEqual([2, 2]);
    await source.list.openPage(source.list.page());
    expect(source.ids).toEqual(Array.from({ length: 10 }, (_, index) => index + 11));
    expect([source.list.page(), source.list.total()]).toEqual([2, 20]);
    // The final request for page 1 checks the total: page 2 is full and ends exactly at the known
    // total of 20, so there might be more rows by now.
    expect(source.asked.map(({ page }) => page)).toEqual([1, 3, 2, 1]);
  });

  it('has another page when others have added more rows than the last one holds', async () => {
    source.size = 15;
    await source.list.restart();
    source.size = 21;
    // The known total is 15, yet page 2 arrives with ten rows. As 15 is not above 2 * 10, the
    // reader takes the total for old and gets 21 from the first page.
    await source.list.openPage(2);
    expect([source.list.page(), source.list.pages(), source.list.total()]).toEqual([2, 3, 21]);
  });

  it('restores any page with the total, which it requests from the first page in parallel', async () => {
    source = new Source({ isToldOnce: true });
    source.size = 35;
    let arrive = (): void => undefined;
    // Only the request for page 4 waits for `arrive`, since it is sent first. That page 1 is asked
    // for regardless shows that the two run in parallel.
    source.next = new Promise<void>((resolve) => (arrive = resolve));
    const back = source.list.open({}, 4);
    expect(source.asked.map(({ page }) => page)).toEqual([4, 1]);
    arrive();
    await back;
    expect([source.ids, source.list.page(), source.list.pages()]).toEqual([[31, 32, 33, 34, 35], 4, 4]);
    await source.list.openPage(3);
    // The total is known by now and the choice is the same, so page 3 takes a single request.
    expect(source.asked).toHaveLength(3);

    source.size = 3;
    await source.list.restart({ search: 'R&D' });
    source.size = 35;
    // The known total of 3 belongs to the search. `open` drops that search, so the total has to be
    // requested anew.
    await source.list.open({}, 4);
    expect([source.list.page(), source.list.total()]).toEqual([4, 35]);
  });

  it('restores all pages of a growing list, and can load more', async () => {
    source = new Source({ grows: true });
    Object.assign(source, { size: 35, told: false });
    await source.list.open({}, 2);
    // Without a total, `hasMore` depends on whether the last loaded page was full.
    expect([source.ids.length, source.list.hasMore()]).toEqual([20, true]);
    await source.list.more();
    expect([source.ids.length, source.list.chosenPage()]).toEqual([30, 3]);
    // Refreshing a growing list loads pages 1 to 3 again, not just page 3. Otherwise the next
    // `more` would leave fewer than 35 rows.
    await source.list.refresh();
    await source.list.more();
    expect([source.ids.length, source.list.hasMore()]).toEqual([35, false]);
  });

  it('a search on a later page shows the first page of its results, with their total', async () => {
    await source.list.restart();
    await source.list.openPage(3);
    source.size = 1;
    await source.list.restart({ search: 'R&D 50%' });
    expect(source.asked.at(-1)).toMatchObject({ search: 'R&D 50%', page: 1 });
    expect([source.ids, source.list.page(), source.list.pages(), source.list.total()]).toEqual([
      [1],
      1,
      1,
      1,
    ]);
  });

  it('is narrowed by a filter only if that has values, and sorts by a column until it is reset', async () => {
    // An empty list of values doesn't count as a filter, although its name is present.
    await source.list.restart({ by: 'name', order: 'desc', filters: { doctypes: [] } });
    expect(source.list.isNarrowed()).toBe(false);
    await source.list.restart({ filters: { doctypes: ['3', '4'] } });
    expect(source.asked.at(-1)).toMatchObject({
      by: 'name',
      order: 'desc',
      filters: { doctypes: ['3', '4'] },
    });
    expect(source.list.isNarrowed()).toBe(true);
    await source.list.reset();
    expect(source.asked.at(-1)).toMatchObject({ by: '', order: 'datefirst' });
  });

  it('is not narrowed by its initial filter, and returns to that when it is widened', async () => {
    const list = TestBed.runInInjectionContext(
      () => new PagedList(async () => ({ data: [], total: 0 }), { filters: { until: 'today' } }),
    );
    await list.restart();
    expect(list.isNarrowed()).toBe(false);
    await list.restart({ filters: { until: 'today', kind: 'people' } });
    expect(list.isNarrowed()).toBe(true);
    await list.widen();
    expect(list.choice().filters).toEqual({ until: 'today' });
  });

  it('changes and removes single filters, and keeps the others', async () => {
    await source.list.restart({ search: 'A', filters: { kind: 'people', doctypes: ['3'] } });
    // `doctypes` is removed because its new value is empty, while `kind` stays because it isn't
    // named. An `undefined` or empty string removes a filter in the same way.
    await source.list.filterBy({ until: '2026-03-05', doctypes: [] }, { search: '' });
    const { search, filters } = source.asked.at(-1)!;
    expect({ search, filters }).toEqual({ search: '', filters: { kind: 'people', until: '2026-03-05' } });
    await source.list.filterBy({ kind: undefined, until: '' });
    expect(source.list.choice().filters).toEqual({});
  });

  it('keeps its rows when a page fails to load, and retries the same page', async () => {
    await source.list.restart();
    source.next = refusal();
    await source.list.more();
    expect(source.ids).toHaveLength(10);
    expect(source.list.loading.failure()).toEqual({ error: 'Manutenzione' });

    // The retry repeats the request for page 2, so that the next `more` continues with page 3 and
    // no row is missing or doubled.
    await source.list.loading.retry();
    await source.list.more();
    expect(source.ids).toEqual(Array.from({ length: 30 }, (_, index) => index + 1));
  });

  // Either change makes the old rows misleading: `of` selects a different list, and `filters` a
  // different part of it. A failed page or search leaves the rows in place.
  it.each([{ of: { day: '2026-03-06' } }, { filters: { kind: 'people' } }])(
    'removes its rows when loading fails for another day or filter: %o',
    async (choice) => {
      await source.list.restart({ of: { day: '2026-03-05' } });
      source.next = refusal();
      await source.list.restart(choice);
      expect(source.ids).toEqual([]);
      // No rows after a failure doesn't mean that the service has none.
      expect(source.list.isEmpty()).toBe(false);
      await source.list.loading.retry();
      expect(source.ids).toHaveLength(10);
    },
  );

  it('loads the first page next if a new search has failed', async () => {
    await source.list.restart();
    source.next = refusal();
    await source.list.restart({ search: 'R&D' });
    // The visible rows still belong to the old choice. Appending page 2 of the search to them
    // would mix two results, so `more` starts with page 1.
    await source.list.more();
    expect(source.asked.at(-1)).toMatchObject({ search: 'R&D', page: 1, order: 'datefirst' });
    expect(source.ids).toHaveLength(10);
  });

  it('shows the answer to the latest request, not the one that arrives last', async () => {
    let arrive = (): void => undefined;
    source.next = new Promise<void>((resolve) => (arrive = resolve));
    const late = source.list.restart({ search: 'old' });
    // The first request has already noted a size of 35, so its late answer would show ten rows if
    // the list didn't discard it.
    source.size = 3;
    await source.list.restart({ search: 'new' });
    arrive();
    await late;
    expect(source.ids).toEqual([1, 2, 3]);
    expect(source.list.loading.underWay()).toBe(false);
  });

  it('opens the requested page even if the list is refreshed while that is loading', async () => {
    await source.list.restart();
    // This request never gets an answer. The refresh has to repeat it for page 2, instead of
    // reloading page 1, which is still the visible one.
    source.next = new Promise<void>(() => undefined);
    void source.list.openPage(2);
    await source.list.refresh();
    expect([source.list.page(), source.ids[0]]).toEqual([2, 11]);
  });

  it('skips no row after a removal, and keeps a row that was added in the meantime', async () => {
    await source.list.restart();
    source.list.remove(4);
    source.list.add({ id: 99 });
    // With ten rows shown and one removed, the next page is floor(1 * 10 / 11) + 1 = 1. The first
    // page is read again, as a row may have moved up to it, and the following `more` reads page 2
    // with row 11.
    const next = source.list.more();
    // This happens during the request, so the list applies it a second time to the answer.
    source.list.change({ id: 99, name: 'New' });
    await next;
    await source.list.more();
    expect(source.list.items()[0]).toEqual({ id: 99, name: 'New' });
    expect(new Set(source.ids).size).toBe(source.ids.length);
    expect(source.ids).toContain(11);
  });

  // Both sizes differ from the `perPage` of 20 that the list asks for, so a page number calculated
  // from `perPage` would skip or repeat rows.
  it.each([4, 25])('misses no row of a service that always sends %i at once', async (size) => {
    let stored = Array.from({ length: 60 }, (_, index) => ({ id: index + 1 }));
    const asked: number[] = [];
    const list = TestBed.runInInjectionContext(
      () =>
        new PagedList<Row>(async ({ page }) => {
          asked.push(page);
          const data = stored.slice(page * size - size, page * size);
          return page === 1 ? { data, total: stored.length } : { data };
        }),
    );
    const readOn = async () => {
      const { length } = list.items();
      await list.more();
      expect(list.items().length).toBeGreaterThan(length);
    };
    await list.restart();
    await readOn();
    expect(asked).toEqual([1, 2]);
    stored = stored.filter(({ id }) => id !== 3);
    list.remove(3);
    // With four rows per page, seven of eight remain, and floor(2 * 7 / 8) + 1 = 2. Page 2 is now
    // 6, 7, 8, 9 and brings the missing row 9, whereas page 3 would start at 10.
    await readOn();
    // Others add more rows than a page has.
    stored = [...Array.from({ length: size + 1 }, (_, index) => ({ id: index + 101 })), ...stored];
    // The added rows push known ones onto the next page. With four per page, page 3 repeats 5 to
    // 8, so the reader goes on to page 4. Each call must therefore still add a row.
    while (list.hasMore()) {
      await readOn();
    }
    const old = stored.filter(({ id }) => id < 100);
    expect(list.items()).toEqual(old);

    // The refresh reads all pages from the first one on, so the rows that others added now appear
    // at the top, followed by the old ones in their order.
    await list.refresh();
    expect(list.items().slice(size + 1)).toEqual(old.slice(0, list.items().length - size - 1));
  });

  it.each(['before', 'after'])(
    'misses no row if one is removed right %s the service reads the next page',
    async (when) => {
      let stored = Array.from({ length: 30 }, (_, index) => ({ id: index + 1 }));
      const remove = () => {
        stored = stored.filter(({ id }) => id !== 3);
        list.remove(3);
      };
      const list = TestBed.runInInjectionContext(
        () =>
          new PagedList<Row>(
            async ({ page, perPage }) => {
              // The length check lets the removal happen once only, although page 2 is requested
              // again later.
              const isWatched = page === 2 && stored.length === 30;
              if (isWatched && when === 'before') {
                // The service now answers with 12 to 21, and row 11 has moved to page 1. The
                // reader notices the removal made during its request and reads page 1 again.
                remove();
              }
              const data = stored.slice(page * perPage - perPage, page * perPage);
              if (isWatched && when === 'after') {
                remove();
              }
              return data;
            },
            { perPage: 10 },
          ),
      );
      await list.restart();
      while (list.hasMore()) {
        await list.more();
      }
      expect(list.items()).toEqual(stored);
    },
  );

  it('ends where the service repeats its last page', async () => {
    const rows = Array.from({ length: 20 }, (_, index) => ({ id: index + 1 }));
    const list = TestBed.runInInjectionContext(
      () =>
        new PagedList<Row>(async ({ page }) => (page === 1 ? rows.slice(0, 10) : rows.slice(10)), {
          perPage: 10,
        }),
    );
    await list.restart();
    await list.more();
    // Page 3 contains only known rows, so the reader tries page 4. That starts with the same row
    // as page 3, which it takes for the end.
    await list.more();
    expect([list.items(), list.hasMore()]).toEqual([rows, false]);
  });

  it('leaves it to the service whether a new row matches a search', async () => {
    await source.list.restart({ search: 'Torta' });
    const asked = source.asked.length;
    source.list.add({ id: 99 });
    // `add` returns no promise, so the test has to wait for the reload that it starts.
    await vi.waitFor(() => expect(source.asked).toHaveLength(asked + 1));
    expect(source.ids).not.toContain(99);
  });

  it('loads again after the first row was added to a list that the service has refused', async () => {
    source.next = refusal();
    await source.list.restart();
    source.list.add({ id: 1 });
    await vi.waitFor(() => expect(source.ids).toHaveLength(10));
    expect(source.list.loading.failure()).toBeUndefined();
  });

  it('keeps local changes when an older answer arrives after them', async () => {
    const { list } = source;
    await list.restart();
    let arrive = (): void => undefined;
    source.next = new Promise<void>((resolve) => (arrive = resolve));
    const late = list.refresh();
    list.add({ id: 99 });
    list.change({ id: 2, name: 'New' });
    list.remove(1);
    arrive();
    await late;
    expect(list.items().slice(0, 3)).toEqual([{ id: 99 }, { id: 2, name: 'New' }, { id: 3 }]);
    // One row added and one removed leave the total at 35 after they are repeated on the answer.
    expect(list.total()).toBe(35);
    // `Source` knows nothing of the local changes, and they are repeated only on an answer that
    // was pending when they were made. Row 1 is therefore back.
    await list.refresh();
    expect(source.ids[0]).toBe(1);
  });

  it('shows rows on the next page that a removal has moved up to the page before', async () => {
    let stored = Array.from({ length: 30 }, (_, index) => ({ id: index + 1 }));
    const list = TestBed.runInInjectionContext(
      () =>
        new PagedList<Row>(
          async ({ page }) => ({ data: stored.slice(page * 10 - 10, page * 10), total: stored.length }),
          { perPage: 10 },
        ),
    );
    await list.restart();
    stored = stored.filter(({ id }) => id !== 4 && id !== 5);
    list.remove(4);
    list.remove(5);
    // The service's page 2 now has rows 13 to 22. Rows 11 and 12 have moved up to page 1, where
    // the user hasn't seen them, so they are put on top and this page has twelve rows.
    await list.openPage(2);
    expect(list.items().map(({ id }) => id)).toEqual([11, 12, 13, 14, 15, 16, 17, 18, 19, 20, 21, 22]);
    // The rows of page 2 are freshly loaded and none has been removed since, so page 3 opens
    // without additions.
    await list.openPage(3);
    expect(list.items()[0].id).toBe(23);
  });

  it.each([
    { size: 10, told: true, more: false },
    { size: 11, told: true, more: true },
    { size: 9, told: false, more: false },
    { size: 10, told: false, more: true },
  ])('$size rows with the total sent: $told, has more than one page: $more', async ({ size, told, more }) => {
    Object.assign(source, { size, told });
    await source.list.restart();
    expect(source.list.hasMore()).toBe(more);
    // Ten rows without a total look as if more could follow. Only the empty second page shows that
    // they were all.
    await source.list.more();
    expect(source.list.hasMore()).toBe(false);
  });

  it('loads all its rows again after a failed change, and keeps them if the service does not respond', async () => {
    const tell = () => TestBed.inject(FailedChanges).tell();
    await source.list.restart();
    await source.list.more();
    source.size = 34;
    tell();
    tell();
    await vi.waitFor(() => expect(source.list.total()).toBe(34));
    expect(source.ids).toHaveLength(20);
    // Two failed changes in quick succession cause one reload, which requests both pages once.
    expect(source.asked.map(({ page }) => page)).toEqual([1, 2, 1, 2]);

    for (const [failure, shown] of [
      [{ error: 'No answer', unanswered: true }, undefined],
      [{ error: 'Manutenzione' }, 'Manutenzione'],
    ] as const) {
      const { length } = source.asked;
      source.next = Promise.reject(failure);
      // The list asks only after a moment. Until then, the rejection would count as unhandled.
      source.next.catch(() => undefined);
      tell();
      // Wait for the request first: `underWay` is also `false` before the reload has begun, so the
      // next check alone could pass too early.
      await vi.waitFor(() => expect(source.asked.length).toBeGreaterThan(length));
      await vi.waitFor(() => expect(source.list.loading.underWay()).toBe(false));
      // The reload is a quiet one, so a missing answer isn't reported, but a refusal by the
      // service is. The rows stay in both cases.
      expect(source.list.loading.failure()?.error).toBe(shown);
      expect(source.ids).toHaveLength(20);
    }
  });
});
