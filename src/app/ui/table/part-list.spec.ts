/*
 * Checks how `PartList` behaves with a server that returns single pages and with one that returns
 * all rows. `listOf()` connects the list to a `Loading` and a simulated server: `ask` runs
 * `list.read()`, and the answer of `loading` goes back into the list as its rows. The tests change
 * `server` between requests, then compare what the list shows and which pages it requested.
 */
import { TestBed } from '@angular/core/testing';

import { Loading } from '../../core/loading';
import { PartList } from './part-list';

/**
 * Ids start at 1, so the first id reveals the position: page 3 with 10 rows per page begins with
 * id 21.
 */
const rowsOf = (count: number) => Array.from({ length: count }, (_, index) => ({ id: index + 1 }));

interface Shown {
  rows: { id: number }[];
  total: number;
  page: number;
}

/** A server with `count` rows. `divides` tells whether it returns them in pages or all at once. */
function listOf(server: { count: number; divides: boolean }) {
  const asked: number[] = [];
  const loading = TestBed.runInInjectionContext(() => new Loading<Shown>());
  // Refers to `list` before it is declared below. This works because the list calls `ask` only
  // after construction.
  const ask = (): Promise<void> =>
    loading.ask(() =>
      list.read(async (page: number, perPage: number) => {
        asked.push(page);
        const all = rowsOf(server.count);
        const rows = server.divides ? all.slice((page - 1) * perPage, page * perPage) : all;
        return { rows, total: server.count };
      }),
    );
  const list = new PartList<{ id: number }>(loading, loading.answer, ask, { perPage: 10 });
  // Page, number of pages, id of the first visible row and number of visible rows.
  const shown = () => [list.page(), list.pages(), list.items()[0]?.id, list.items().length];
  return { ask, asked, list, loading, server, shown };
}

/**
 * The list doesn't return the promise of a request that it starts itself. A timeout runs after the
 * pending promise callbacks, so by then the simulated answer has arrived.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve));

it('requests another page if the server divides the rows, and opens it locally if all are loaded', async () => {
  const { ask, asked, list, server, shown } = listOf({ count: 25, divides: true });
  await ask();
  expect(shown()).toEqual([1, 3, 1, 10]);
  list.openPage(3);
  // Until the third page has loaded, the first of 3 pages stays visible: 10 rows, beginning with id 1.
  expect(shown()).toEqual([1, 3, 1, 10]);
  await settled();
  expect(shown()).toEqual([3, 3, 21, 5]);
  list.resize(5);
  await settled();
  // Row 21 stays visible: with 5 rows per page it is the first one of page 5.
  expect(shown()).toEqual([5, 5, 21, 5]);
  expect(asked).toEqual([1, 3, 5]);

  server.divides = false;
  await ask();
  expect(shown()).toEqual([5, 5, 21, 5]);
  list.openPage(2);
  list.resize(20);
  // Page 2 began with row 6, which is on the first of 2 pages once 20 rows fit.
  expect(shown()).toEqual([1, 2, 1, 20]);
  expect(asked).toEqual([1, 3, 5, 5]);
});

it('sorts the loaded rows, and stays on the page if the server has more', async () => {
  const { ask, asked, list, server, shown } = listOf({ count: 25, divides: true });
  // Nothing has loaded yet, so this only remembers the page. The first request is then for page 2.
  list.openPage(2);
  await ask();
  list.restart({ by: 'id', order: 'desc' });
  expect(shown()).toEqual([2, 3, 20, 10]);
  server.divides = false;
  await ask();
  // In descending order, page 1 has the ids 25 to 16, so page 2 begins with 15.
  expect(shown()).toEqual([2, 3, 15, 10]);
  list.restart({ order: 'asc' });
  expect(shown()).toEqual([1, 3, 1, 10]);
  expect(asked).toEqual([2, 2]);
});

it.each([true, false])(
  'opens the first page if the current one no longer exists (divided: %s)',
  async (divides) => {
    const { ask, list, server, shown } = listOf({ count: 45, divides });
    await ask();
    list.openPage(4);
    await settled();
    expect(shown()).toEqual([4, 5, 31, 10]);
    server.count = 25;
    await ask();
    // Page 4 is beyond the 3 remaining pages. A dividing server is asked again for page 1, whereas
    // a complete reply is used as it is.
    expect([shown(), list.isEmpty()]).toEqual([[1, 3, 1, 10], false]);
    server.count = 0;
    await ask();
    expect([list.page(), list.isEmpty()]).toEqual([1, true]);
  },
);
