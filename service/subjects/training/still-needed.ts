import { dateOf } from '../../data/days';
import { derived } from '../../data/derived';
import { groupedBy } from '../../data/grouped-by';
import {
  StoredDocType,
  StoredRegistryItem,
  attributes,
  certificates,
  docTypes,
  needs,
  registryItems,
} from './data';
import { lastDayOf, registryItemWith } from './records';

const FOR_EVER = '9999-12-31';

export interface StillNeeding {
  readonly item: StoredRegistryItem;
  /** The last day of what it has. Absent: it never had any. */
  readonly until?: string;
}

/**
 * Which items of the registry still need a document of this type, one that holds on that day. From the first issue on
 * its updates are needed in its place; where there are none, the first issue is needed anew when it runs out.
 */
export function stillNeeding(docType: StoredDocType, day = endOfYear()): StillNeeding[] {
  const { id, parentIds } = docType;
  const updateIds = docTypes.all.filter((other) => other.parentIds.includes(id)).map((other) => other.id);
  const lastDays = lastDaysOf([id, ...parentIds, ...updateIds]);
  return itemsAskedFor(docType)
    .filter(({ hasLeft }) => !hasLeft)
    .map((item) => ({ item, until: lastDays.get(item.id) }))
    .filter(({ until }) =>
      until === undefined ? parentIds.length === 0 : updateIds.length === 0 && until < day,
    );
}

const endOfYear = (): string => `${dateOf('0').slice(0, 4)}-12-31`;

/** What requires a first issue requires its updates as well. A single role that exempts outdoes all that require. */
function itemsAskedFor({ id, parentIds }: StoredDocType): StoredRegistryItem[] {
  const exempted = itemsWith(id, true);
  const asked = [id, ...parentIds].flatMap((docTypeId) => {
    const freed = itemsWith(docTypeId, true);
    return [...itemsWith(docTypeId, false)].filter((item) => !freed.has(item) && !exempted.has(item));
  });
  return [...new Set(asked)];
}

const needsByType = derived([needs], () => groupedBy(needs.all, ({ docTypeId }) => docTypeId));

/** Those that a role or an attribute requires to have it, or exempts from it. */
function itemsWith(docTypeId: number, isExempt: boolean): Set<StoredRegistryItem> {
  const wanted = (needsByType().get(docTypeId) ?? []).filter((need) => need.isExempt === isExempt);
  return new Set(wanted.flatMap(({ roleId }) => itemsByRole().get(roleId) ?? []).map(({ item }) => item));
}

/** Also by attribute. */
const itemsByRole = derived([registryItems, attributes], () => {
  const withRoles = registryItems.all.flatMap((item) => item.roleIds.map((roleId) => ({ roleId, item })));
  const withAttributes = attributes.all.flatMap(({ id, itemIds }) =>
    itemIds.map((itemId) => ({ roleId: id, item: registryItemWith(itemId)! })),
  );
  return groupedBy([...withRoles, ...withAttributes], ({ roleId }) => roleId);
});

const certificatesByType = derived([certificates], () =>
  groupedBy(certificates.all, ({ docTypeId }) => docTypeId),
);

/** By item, over all documents of these types. */
function lastDaysOf(docTypeIds: readonly number[]): Map<number, string> {
  const found = new Map<number, string>();
  for (const certificate of docTypeIds.flatMap((id) => certificatesByType().get(id) ?? [])) {
    const day = lastDayOf(certificate) || FOR_EVER;
    if (day > (found.get(certificate.itemId) ?? '')) {
      found.set(certificate.itemId, day);
    }
  }
  return found;
}
