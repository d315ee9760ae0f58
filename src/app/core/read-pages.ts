import { unlessRefused } from '../session/failure-styles';
import type { Identified } from './merged';
import { FIRST_CHOICE, ListQuery } from './paged-list';

/** Rows per request. The service may send fewer. */
const PER_PAGE = 200;

/**
 * Loads a list page by page until `isEnough`, or until a page has no further rows. Neither a short page nor the total is
 * taken for the end, since the service may limit the page size.
 */
export async function readPages<Row extends Identified>(
  read: (query: ListQuery) => Promise<{ data: readonly Row[] }>,
  isEnough: (rows: ReadonlyMap<Row['id'], Row>) => boolean,
): Promise<ReadonlyMap<Row['id'], Row>> {
  const rows = new Map<Row['id'], Row>();
  for (let page = 1, before = -1; rows.size > before && !isEnough(rows); page += 1) {
    before = rows.size;
    // New rows come last, so that they don't move others to another page meanwhile.
    const { data } = await read({ ...FIRST_CHOICE, order: 'datefirst', perPage: PER_PAGE, page });
    data.forEach((row) => rows.set(row.id, row));
  }
  return rows;
}

/** Returns which of these ids a list lacks. None if the service refuses the list, or sends an empty one. */
export async function findMissing(
  read: (query: ListQuery) => Promise<{ data: readonly { id: number }[] }>,
  ids: readonly number[],
): Promise<readonly number[]> {
  if (ids.length === 0) {
    return [];
  }
  const rows = await unlessRefused(readPages(read, (rows) => ids.every((id) => rows.has(id))));
  return rows?.size ? ids.filter((id) => !rows.has(id)) : [];
}
