import { dateOf } from '../../../data/days';
import { groupedBy } from '../../../data/grouped-by';
import { entries, lines, many, pickAt } from '../../../data/many';
import type { CertificateFile, StoredCategory, StoredCertificate, StoredDocType } from '../data';
import { yearsLater } from '../years-later';
import { firstCategories, firstDocTypes, rowOf } from './categories';
import { CategoryTitle, docTypesByCategory } from './doc-types';
import { requiredOf } from './needs';
import { firstRegistryItems, registryRows } from './registries';

/**
 * Days from today until documents expire, taken in turn; negative if they have expired. `issuedOn` adds whole years to
 * some.
 */
const daysUntilExpiry = [
  340, 210, 290, -1, 120, 350, 17, 260, 0, 310, 90, -45, 180, 330, 5, -300, 240, 30, 150,
];

const laterExpiries = daysUntilExpiry.filter((end) => end > 60);

/** Kinds of files that `fileFor` creates, taken in turn. */
const files = entries('upload, none, upload, library, upload, none, upload, link, none, upload, upload');
const filesOfThings = entries('model, upload, none, model, library, model, link');

const notes = lines(`
  Originale in archivio, cassetto 4
  Manca la firma
  Ha chiesto una copia
  Fatto in inglese`);

/** Not cached: the dates depend on today, which may be another day at the next reset. */
export const firstCertificates = (): StoredCertificate[] => {
  const types = groupedBy(firstDocTypes(), ({ categoryId }) => categoryId);
  const found = firstCategories()
    .flatMap((category) => certificatesIn(category, types.get(category.id)!))
    .map((certificate, index) => ({ id: 70_001 + index, ...certificate }));
  return [...found, ...documentsOfFirstShops()];
};

/**
 * In registries of things, each item of the box's own shop gets all documents that it needs, so that this shop reaches
 * its targets. Issued on 1 January, they are valid until the end of the year.
 */
function documentsOfFirstShops(): StoredCertificate[] {
  const shopIds = registryRows
    .filter(({ registryType }) => registryType !== 'EMPLOYEE')
    .map(({ shops }) => shops?.[0].id);
  return firstRegistryItems()
    .filter(({ shopId }) => shopId !== undefined && shopIds.includes(shopId))
    .flatMap(({ id: itemId }) => [...requiredOf(itemId)].map((docTypeId) => ({ itemId, docTypeId })))
    .map(({ itemId, docTypeId }, index) => ({
      id: 60_001 + index,
      itemId,
      docTypeId,
      issuedOn: `${dateOf('0').slice(0, 4)}-01-01`,
      note: '',
      file: fileFor(pickAt(index)(filesOfThings), firstDocTypes().find(({ id }) => id === docTypeId)!.title),
      externalSourceId: 0,
    }));
}

function certificatesIn(category: StoredCategory, types: StoredDocType[]): Omit<StoredCertificate, 'id'>[] {
  const { registryType } = registryRows.find(({ boxId }) => boxId === category.boxId)!;
  return issuesIn(category, types).map(({ itemId, type, isNeeded }, index) => {
    const pick = pickAt(index);
    return {
      itemId,
      docTypeId: type.id,
      issuedOn: issuedOn(
        pick(isNeeded && index % 4 > 0 ? laterExpiries : daysUntilExpiry),
        type.expires_in,
        index,
      ),
      note: index % 9 === 4 ? pick(notes) : '',
      file: fileFor(pick(registryType === 'EMPLOYEE' ? files : filesOfThings), type.title),
      externalSourceId: index % 83 === 20 ? 1 + index : 0,
    };
  });
}

interface Issue {
  itemId: number;
  type: StoredDocType;
  isNeeded?: boolean;
}

/** Most items get most of the documents that they need, and a few get many others. */
function issuesIn(category: StoredCategory, types: StoredDocType[]): Issue[] {
  const { size, ofFirstItem = 0 } = rowOf(category);
  const inUse = types.slice(0, lines(docTypesByCategory[category.title as CategoryTitle]).length);
  const items = firstRegistryItems().filter(({ boxId }) => boxId === category.boxId);
  // Every 40th item is new and has no documents yet. The first item is not included: `ofFirstItem` is the number of its
  // documents.
  const others = items.filter((_, index) => index > 0 && index % 40 !== 10);
  const needed = others
    .flatMap(({ id: itemId }) => {
      const requiredIds = requiredOf(itemId);
      return types.filter(({ id }) => requiredIds.has(id)).map((type) => ({ itemId, type, isNeeded: true }));
    })
    .filter((_, index) => index % 8 !== 5);
  const remainingCount = size - ofFirstItem;
  const neededCount = Math.min(needed.length, Math.floor(0.8 * remainingCount));
  const withManyDocuments = others.filter((_, index) => index % 13 === 0);
  return [
    // The first item gets documents of the first half of the types only, so that it still lacks some.
    ...many(ofFirstItem, (pick) => ({ itemId: items[0].id, type: pick(inUse.slice(0, inUse.length / 2)) })),
    // If the category has room for fewer documents than are needed, skip some evenly, so that every item lacks a few.
    ...many(neededCount, (_, index) => needed[Math.floor((index * needed.length) / neededCount)]),
    ...many(remainingCount - neededCount, (pick, index) => ({
      itemId: pick(index % 3 === 0 ? withManyDocuments : others).id,
      type: pick(inUse),
    })),
  ];
}

function issuedOn(end: number, years: number, index: number): string {
  if (years === 0) {
    return dateOf(String(-3 - (index % 1500)));
  }
  const further = end > 60 ? index % years : 0;
  return yearsLater(dateOf(String(end)), further - years);
}

function fileFor(kind: string, title: string): CertificateFile | undefined {
  switch (kind) {
    case 'upload':
      return { upload_type: 'UPLOADED', filename: `${title}.pdf` };
    case 'model':
      return { upload_type: 'UPLOADED', filename: `${title}.obj`, source: 'pannello.obj' };
    case 'library':
      return { upload_type: 'RIDIRER', filename: `${title}, originale.pdf` };
    case 'link':
      return { upload_type: 'external_link', address: 'https://attestati.example/verifica' };
    default:
      return undefined;
  }
}
