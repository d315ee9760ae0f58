import { dateOf } from '../../data/days';
import { derived } from '../../data/derived';
import { groupedBy } from '../../data/grouped-by';
import {
  StoredAttribute,
  StoredCertificate,
  StoredDocType,
  StoredRegistryItem,
  attributes,
  certificates,
  docTypes,
  needs,
  registryItems,
} from './data';
import { needsByRole } from './needs';
import { docTypeWith, lastDayOf } from './records';

/** Whether an item lacks a document of a type that it needs, on a given day. */
export interface Standing {
  readonly docType: StoredDocType;
  /**
   * The document that expires last among those of this type, of its updates and of the types that it updates. Absent if
   * the item never had one.
   */
  readonly latest?: StoredCertificate;
  readonly isLacking: boolean;
}

export const FOR_EVER = '9999-12-31';

const endOfYear = (): string => `${dateOf('0').slice(0, 4)}-12-31`;

const endOf = (certificate: StoredCertificate): string => lastDayOf(certificate) || FOR_EVER;

/** Whether the last valid day of the document is `day` or earlier. */
export const endsBy = (certificate: StoredCertificate, day: string): boolean => endOf(certificate) <= day;

/** Returns an empty list for items that have left the registry, since they need nothing. */
export const standingsOf = (item: StoredRegistryItem, day = endOfYear()): Standing[] =>
  (typesByItem().get(item) ?? []).map((docType) => standing(item, docType, day));

/** Returns `undefined` if the item doesn't need this doc type. */
export const standingWith = (
  item: StoredRegistryItem,
  docType: StoredDocType,
  day = endOfYear(),
): Standing | undefined =>
  typesByItem().get(item)?.includes(docType) ? standing(item, docType, day) : undefined;

/** Lists each document once, even if several updates of it are due. */
export const documentsToRenew = (standings: readonly Standing[]): StoredCertificate[] => [
  ...new Set(standings.flatMap(({ isLacking, latest }) => (isLacking && latest ? latest : []))),
];

/**
 * Whether an item lacks a document of this type. A first issue that has updates is needed only once: after that, the
 * updates are. An item that is exempted from the first issue starts with the update.
 */
function standing(item: StoredRegistryItem, docType: StoredDocType, day: string): Standing {
  const { id, parentIds } = docType;
  const updates = updatesOf(docType);
  const counting = [id, ...parentIds, ...updates.map((update) => update.id)];
  const latest = certificatesOfItem(item)
    .filter(({ docTypeId }) => counting.includes(docTypeId))
    .reduce<StoredCertificate | undefined>(
      (best, one) => (best && endOf(best) >= endOf(one) ? best : one),
      undefined,
    );
  const isFirst = !typesByItem()
    .get(item)!
    .some((one) => parentIds.includes(one.id));
  const isLacking = latest ? updates.length === 0 && endsBy(latest, day) : isFirst;
  return { docType, latest, isLacking };
}

const updatesByType = derived([docTypes], () =>
  groupedBy(
    docTypes.all.flatMap((update) => update.parentIds.map((parentId) => ({ parentId, update }))),
    ({ parentId }) => parentId,
  ),
);

export const updatesOf = ({ id }: StoredDocType): StoredDocType[] =>
  (updatesByType().get(id) ?? []).map(({ update }) => update);

const certificatesByItem = derived([certificates], () => groupedBy(certificates.all, ({ itemId }) => itemId));

export const certificatesOfItem = ({ id }: StoredRegistryItem): readonly StoredCertificate[] =>
  certificatesByItem().get(id) ?? [];

const attributesByItem = derived([attributes], () =>
  groupedBy(
    attributes.all.flatMap((attribute) => attribute.itemIds.map((itemId) => ({ itemId, attribute }))),
    ({ itemId }) => itemId,
  ),
);

export const attributesOfItem = ({ id }: StoredRegistryItem): StoredAttribute[] =>
  (attributesByItem().get(id) ?? []).map(({ attribute }) => attribute);

/** The doc types that each item needs. They don't depend on documents, so `certificates` is not one of the sources. */
const typesByItem = derived(
  [registryItems, attributes, needs, docTypes],
  () =>
    new Map(registryItems.all.filter(({ hasLeft }) => !hasLeft).map((item) => [item, typesNeededBy(item)])),
);

/** A required first issue includes its updates. A single exemption outweighs all requirements. */
function typesNeededBy(item: StoredRegistryItem): StoredDocType[] {
  const roleIds = [...item.roleIds, ...attributesOfItem(item).map(({ id }) => id)];
  const ownNeeds = roleIds.flatMap((id) => needsByRole().get(id) ?? []);
  const exempted = new Set(ownNeeds.filter(({ isExempt }) => isExempt).map(({ docTypeId }) => docTypeId));
  const required = ownNeeds
    .filter(({ docTypeId }) => !exempted.has(docTypeId))
    .map(({ docTypeId }) => docTypeWith(docTypeId)!)
    .flatMap((docType) => [docType, ...updatesOf(docType)]);
  return [...new Set(required)].filter(({ id }) => !exempted.has(id));
}
