import { derived } from '../../data/derived';
import { groupedBy } from '../../data/grouped-by';
import { listed } from '../../requests/lists';
import type { Ask } from '../../requests/serve';
import { docTypeIn } from './asked-certificate';
import { StoredCategory, StoredRegistry, StoredRegistryItem, registryItems } from './data';
import { standingWith } from './standing';

const collator = new Intl.Collator('it');

/** Put in order once: with thousands of names that takes longer than all else. */
const presentByBox = derived([registryItems], () => {
  const named = registryItems.all
    .filter(({ hasLeft }) => !hasLeft)
    .map((item) => ({ item, name: `${item.last_name} ${item.first_name}` }))
    .sort((one, other) => collator.compare(one.name, other.name));
  return groupedBy(
    named.map(({ item }) => item),
    ({ boxId }) => boxId,
  );
});

/** By name. */
export const presentItems = ({ boxId }: StoredRegistry): readonly StoredRegistryItem[] =>
  presentByBox().get(boxId) ?? [];

/** Those whom the statistics and their report ask for, on one page or whole. */
export function listedItems(
  registry: StoredRegistry,
  offered: readonly StoredCategory[],
  query: Ask['query'],
): { rows: StoredRegistryItem[]; total: number } {
  const { search_course_to_do, search_course_to_do_course_id, expiry_on } = query;
  const docType = search_course_to_do_course_id
    ? docTypeIn(offered, search_course_to_do_course_id)
    : undefined;
  // A first issue can be looked for as what it is, and as what some need anew.
  const isAnew = search_course_to_do === 'coursetodoupdate' && docType?.type === 'PRIMO CORSO';
  return listed(
    presentItems(registry),
    { ...query, sort: undefined, order_by: 'as they stand' },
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
