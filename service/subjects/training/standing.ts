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

/** Where an item of a registry stands on some day with one doc type that it needs. */
export interface Standing {
  readonly docType: StoredDocType;
  /** What holds longest of all documents that count. Absent: it never had any. */
  readonly latest?: StoredCertificate;
  readonly isLacking: boolean;
}

export const FOR_EVER = '9999-12-31';

const endOfYear = (): string => `${dateOf('0').slice(0, 4)}-12-31`;

const endOf = (certificate: StoredCertificate): string => lastDayOf(certificate) || FOR_EVER;

/** Whether that day is the last one of a document, or a later one. */
export const endsBy = (certificate: StoredCertificate, day: string): boolean => endOf(certificate) <= day;

/** Whoever has left the registry needs nothing. */
export const standingsOf = (item: StoredRegistryItem, day = endOfYear()): Standing[] =>
  (typesByItem().get(item) ?? []).map((docType) => standing(item, docType, day));

/** Nothing where the item doesn't need this doc type. */
export const standingWith = (
  item: StoredRegistryItem,
  docType: StoredDocType,
  day = endOfYear(),
): Standing | undefined =>
  typesByItem().get(item)?.includes(docType) ? standing(item, docType, day) : undefined;

/** Each once: one can be due for several updates. */
export const documentsToRenew = (standings: readonly Standing[]): StoredCertificate[] => [
  ...new Set(standings.flatMap(({ isLacking, latest }) => (isLacking && latest ? latest : []))),
];

/**
 * From the first issue on its updates are needed in its place; where there are none, the first issue is needed anew
 * when it runs out. Whoever is exempted from the first issue begins with the update.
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

/** No document changes what is needed, only what is lacking. */
const typesByItem = derived(
  [registryItems, attributes, needs, docTypes],
  () =>
    new Map(registryItems.all.filter(({ hasLeft }) => !hasLeft).map((item) => [item, typesNeededBy(item)])),
);

/** What requires a first issue requires its updates as well. A single role that exempts outdoes all that require. */
function typesNeededBy(item: StoredRegistryItem): StoredDocType[] {
  const roleIds = [...item.roleIds, ...attributesOfItem(item).map(({ id }) => id)];
  const told = roleIds.flatMap((id) => needsByRole().get(id) ?? []);
  const exempted = new Set(told.filter(({ isExempt }) => isExempt).map(({ docTypeId }) => docTypeId));
  const required = told
    .filter(({ docTypeId }) => !exempted.has(docTypeId))
    .map(({ docTypeId }) => docTypeWith(docTypeId)!)
    .flatMap((docType) => [docType, ...updatesOf(docType)]);
  return [...new Set(required)].filter(({ id }) => !exempted.has(id));
}
