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
import { lastDayOf } from './records';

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
  const { id, context_id, parentIds } = docType;
  const updateIds = docTypes.all.filter((other) => other.parentIds.includes(id)).map((other) => other.id);
  const lastDays = lastDaysOf([id, ...parentIds, ...updateIds]);
  const isAskedOf = asksFor(docType);
  return (itemsByBox().get(context_id) ?? [])
    .map((item) => ({ item, until: lastDays.get(item.id) }))
    .filter(({ until }) =>
      until === undefined ? parentIds.length === 0 : updateIds.length === 0 && until < day,
    )
    .filter(({ item }) => !item.hasLeft && isAskedOf(item));
}

const endOfYear = (): string => `${dateOf('0').slice(0, 4)}-12-31`;

const itemsByBox = derived([registryItems], () => groupedBy(registryItems.all, ({ boxId }) => boxId));

const certificatesByType = derived([certificates], () =>
  groupedBy(certificates.all, ({ docTypeId }) => docTypeId),
);

/** By item, over all documents of these types. */
function lastDaysOf(docTypeIds: readonly number[]): Map<number, string> {
  const found = new Map<number, string>();
  for (const certificate of docTypeIds.flatMap((id) => certificatesByType().get(id) ?? [])) {
    const { itemId } = certificate;
    const day = lastDayOf(certificate) || FOR_EVER;
    if (day > (found.get(itemId) ?? '')) {
      found.set(itemId, day);
    }
  }
  return found;
}

const attributesByItem = derived([attributes], () =>
  groupedBy(
    attributes.all.flatMap(({ id, itemIds }) => itemIds.map((itemId) => ({ id, itemId }))),
    ({ itemId }) => itemId,
  ),
);

const needsByType = derived([needs], () => groupedBy(needs.all, ({ docTypeId }) => docTypeId));

/** A single role that exempts from it outdoes all that require it. What requires a first issue requires its updates. */
function asksFor({ id, parentIds }: StoredDocType): (item: StoredRegistryItem) => boolean {
  const rules = [id, ...parentIds].map((docTypeId) => {
    const rolesThat = (isExempt: boolean) =>
      new Set(
        (needsByType().get(docTypeId) ?? [])
          .filter((need) => need.isExempt === isExempt)
          .map(({ roleId }) => roleId),
      );
    return { requiring: rolesThat(false), exempting: rolesThat(true) };
  });
  return (item) => {
    const held = [
      ...item.roleIds,
      ...(attributesByItem().get(item.id) ?? []).map((attribute) => attribute.id),
    ];
    const hasOne = (roleIds: ReadonlySet<number>) => held.some((roleId) => roleIds.has(roleId));
    return (
      !hasOne(rules[0].exempting) &&
      rules.some(({ requiring, exempting }) => hasOne(requiring) && !hasOne(exempting))
    );
  };
}
