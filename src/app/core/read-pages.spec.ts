/*
 * Runs `readPages` against two fake services to check when it stops asking for pages.
 */
import type { ListQuery } from './paged-list';
import { readPages } from './read-pages';

const rows = [1, 2, 3, 4, 5].map((id) => ({ id }));

it.each([
  {
    service: 'limits the page size',
    // Pages 1 to 3 bring ids 1-2, 3-4 and 5. Page 4 is empty, so the map stays at 5 rows and the
    // loop ends.
    read: (page: number) => rows.slice(page * 2 - 2, page * 2),
    requests: 4,
  },
  { service: 'ignores page numbers', read: () => rows, requests: 2 },
])('reads all rows of a service that $service, and stops early once enough are found', async (example) => {
  const read = vi.fn(async ({ page }: ListQuery) => ({ data: example.read(page) }));
  expect([...(await readPages(read, () => false)).values()]).toEqual(rows);
  expect(read).toHaveBeenCalledTimes(example.requests);
  read.mockClear();
  expect((await readPages(read, (found) => found.has(1))).has(1)).toBe(true);
  expect(read).toHaveBeenCalledTimes(1);
});
