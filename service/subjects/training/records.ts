/*
 * Turns stored items, certificates and doc types into the records that replies carry, and finds
 * items and doc types by id. The lookup maps and the certificate records grouped by box are built
 * with `derived` from the stores they read. A certificate stores only ids: its box comes from its
 * item, its title and expiry from its doc type, and its shop name from the registry of that box.
 * Those rows must therefore exist before a certificate can be shown.
 */
import type { Certificate, DocType, Employee, NamedDocType, NamedItem } from '../../../src/contract/training';
import { derived } from '../../data/derived';
import { groupedBy } from '../../data/grouped-by';
import { URN } from '../../viewers/model';
import { boxWithId, oxelOf } from '../boxes/tree';
import {
  StoredCertificate,
  StoredDocType,
  StoredRegistryItem,
  certificates,
  docTypes,
  registries,
  registryItems,
} from './data';
import { yearsLater } from './years-later';

/** File names of 3D models. */
const MODEL_FILE = /\.(rvt|obj|xyz|las|laz|ply|bin|ascii)$/i;

const itemsById = derived([registryItems], () => new Map(registryItems.all.map((item) => [item.id, item])));
const typesById = derived([docTypes], () => new Map(docTypes.all.map((type) => [type.id, type])));

export const registryItemWith = (id: number): StoredRegistryItem | undefined => itemsById().get(id);
export const docTypeWith = (id: number): StoredDocType | undefined => typesById().get(id);

/**
 * Each record copies names, titles, shops and expiry dates out of the other stores, so every store
 * that `certificateRecord` reads has to be listed as a source, not just `certificates`.
 */
const byBox = derived([certificates, docTypes, registryItems, registries], () =>
  groupedBy(certificates.all.map(certificateRecord), ({ context_id }) => context_id),
);

export const certificatesOf = (boxId: number): readonly Certificate[] => byBox().get(boxId) ?? [];

export function certificateRecord(certificate: StoredCertificate): Certificate {
  const { id, itemId, docTypeId, issuedOn, note, externalSourceId } = certificate;
  // A missing item, doc type or registry makes the destructuring throw. As `byBox` maps all
  // certificates at once, a single orphan would break the lists of every box, so certificates have
  // to go before the rows they point to.
  const { boxId, first_name, last_name, shopId } = registryItemWith(itemId)!;
  const { title } = docTypeWith(docTypeId)!;
  const { shops } = registries.all.find((registry) => registry.boxId === boxId)!;
  return {
    id,
    employee_id: itemId,
    employee_first_name: first_name,
    employee_last_name: last_name,
    course_id: docTypeId,
    course_title: title,
    shop_name: shops.find((shop) => shop.id === shopId)?.title ?? '',
    context_id: boxId,
    issued_on: issuedOn,
    expires_on: lastDayOf(certificate),
    note,
    ...fileRecord(certificate, boxId),
    external_source_id: externalSourceId,
  };
}

/** Returns `''` if the document never expires. */
export function lastDayOf({ docTypeId, issuedOn }: StoredCertificate): string {
  const { expires_in } = docTypeWith(docTypeId)!;
  // An `expires_in` of 0 counts as no expiry, like an absent one. Code that compares dates must
  // replace the `''` first, as it sorts before every real date; `standing.ts` uses `FOR_EVER` for
  // that.
  return expires_in ? yearsLater(issuedOn, expires_in) : '';
}

function fileRecord(
  { id, file }: StoredCertificate,
  boxId: number,
): Pick<Certificate, 'url' | 'upload_type' | 'forge_urn' | 'forge_status'> {
  const none = { url: '', upload_type: '', forge_urn: '', forge_status: '' };
  if (!file) {
    return none;
  }
  const { upload_type } = file;
  // A link has an address instead of a stored file, so it returns before `filename` is read below.
  if (upload_type === 'external_link') {
    return { ...none, url: file.address, upload_type };
  }
  const { registryType } = registries.all.find((registry) => registry.boxId === boxId)!;
  // Both conditions must hold: `casa.RVT` is a model in a `PROJECT` registry, since the pattern
  // ignores case, but a plain file in an `EMPLOYEE` registry. All models share the one `URN`.
  const isModel = ['ARTPIECE', 'PROJECT'].includes(registryType) && MODEL_FILE.test(file.filename);
  // Encoding keeps the file name within one path segment: `a/b 1.pdf` becomes `a%2Fb%201.pdf`.
  return {
    url: `/server/web/kmxdata/certificates/${id}/file/${encodeURIComponent(file.filename)}`,
    upload_type,
    forge_urn: isModel ? URN : '',
    forge_status: isModel ? 'READY' : '',
  };
}

export function docTypeRecord(docType: StoredDocType): DocType {
  const parents = docType.parentIds.map(namedDocType);
  // The keys stay on the object with the value `undefined`, which `JSON.stringify` leaves out.
  const record = { ...docType, parents, categoryId: undefined, isOld: undefined, parentIds: undefined };
  return record;
}

export function namedDocType(id: number): NamedDocType {
  const { title, context_id } = docTypeWith(id)!;
  return { id, title, place_id: oxelOf(boxWithId(context_id)!).id };
}

export const namedItem = ({ id, first_name, last_name, texts }: StoredRegistryItem): NamedItem => ({
  id,
  first_name,
  last_name,
  tax_code: texts.tax_code,
});

export function employeeRecord(item: StoredRegistryItem): Employee {
  const { id, first_name, last_name, contracts = [], hasLeft, texts } = item;
  // `texts` is spread last, so a text stored under one of the keys above would replace that value.
  return {
    id,
    first_name,
    last_name,
    contact_types: contracts.map((contract_id) => ({ contract_id })),
    status: hasLeft ? 'REMOVED' : 'ACTIVE',
    ...texts,
  };
}
