import { derived } from '../../data/derived';
import { groupedBy } from '../../data/grouped-by';
import { listed } from '../../requests/lists';
import type { Ask } from '../../requests/serve';
import { docTypeIn } from './asked-certificate';
import { StoredCategory, StoredRegistry, StoredRegistryItem, registryItems } from './data';
import { standingWith } from './standing';

const collator = new Intl.Collator('it');

/** Sorted once and then cached, since sorting thousands of names is slow. */
const presentByBox = derived([registryItems], () => {
  const nameOf = ({ last_name, first_name }: StoredRegistryItem) => `${last_name} ${first_name}`;
  const present = registryItems.all.filter(({ hasLeft }) => !hasLeft);
  present.sort((one, other) => collator.compare(nameOf(one), nameOf(other)));
  return groupedBy(present, ({ boxId }) => boxId);
});

/** Items that are still in the registry, sorted by name. */
export const presentItems = ({ boxId }: StoredRegistry): readonly StoredRegistryItem[] =>
  presentByBox().get(boxId) ?? [];

/** Filters items for the statistics and for their report. Without `per_page`, all pages are returned at once. */
export function listedItems(
  registry: StoredRegistry,
  offered: readonly StoredCategory[],
  query: Ask['query'],
): { rows: StoredRegistryItem[]; total: number } {
  const { search_course_to_do, search_course_to_do_course_id, expiry_on } = query;
  const docType = search_course_to_do_course_id
    ? docTypeIn(offered, search_course_to_do_course_id)
    : undefined;
  // For a first issue, `coursetodoupdate` finds only the items whose document has to be issued again, not those that
  // never had one.
  const isAnew = search_course_to_do === 'coursetodoupdate' && docType?.type === 'PRIMO CORSO';
  return listed(
    presentItems(registry),
    // They are sorted by name already.
    { ...query, sort: query.sort === 'user_name' ? undefined : query.sort, order_by: 'as they stand' },
    {
      texts: ({ first_name, last_name }) => [last_name, first_name],
      filters: {
        open_search_type_value: ({ roleIds }, id) => roleIds.includes(Number(id)),
        search_contact_type_value: ({ contracts = [] }, wanted) =>
          wanted === '0' || [...contracts].sort().join('and') === wanted,
        search_course_to_do_course_id: (item) => {
          const standing = standingWith(item, docType!, expiry_on);
          return standing !== undefined && standing.isLacking && (!isAnew || standing.latest !== undefined);
        },
      },
    },
  );
}
