import { dateOf } from '../../../data/days';
import { groupedBy } from '../../../data/grouped-by';
import { entries, lines, many, pickAt } from '../../../data/many';
import type { CertificateFile, StoredCategory, StoredCertificate, StoredDocType } from '../data';
import { yearsLater } from '../years-later';
import { firstCategories, firstDocTypes, sizeOf } from './categories';
import { CategoryTitle, docTypesByCategory } from './doc-types';
import { firstAttributes, firstNeeds } from './needs';
import { firstRegistryItems, registryRows } from './registries';

/** In how many days documents end: yesterday, today, within weeks. Those that hold for years may have years more. */
const ends = [340, 210, 290, -1, 120, 350, 17, 260, 0, 310, 90, -45, 180, 330, 5, -300, 240, 30, 150];

/** What lies behind them. */
const files = entries('upload, none, upload, library, upload, none, upload, link, none, upload, upload');
const filesOfThings = entries('model, upload, none, model, library, model, link');

const notes = lines(`
  Originale in archivio, cassetto 4
  Manca la firma
  Ha chiesto una copia
  Fatto in inglese`);

/** Anew at each reset: by then it may be tomorrow. */
export const firstCertificates = (): StoredCertificate[] => {
  const types = groupedBy(firstDocTypes(), ({ categoryId }) => categoryId);
  const found = firstCategories()
    .flatMap((category) => {
      const inUse = lines(docTypesByCategory[category.title as CategoryTitle]).length;
      return certificatesIn(category, types.get(category.id)!.slice(0, inUse));
    })
    .map((certificate, index) => ({ id: 70_001 + index, ...certificate }));
  return [...found, ...inGoodOrder()];
};

/** Where things are looked after, those of the box's own shop have all that they need, until the year is over. */
function inGoodOrder(): StoredCertificate[] {
  const shopIds = registryRows
    .filter(({ registryType }) => registryType !== 'EMPLOYEE')
    .map(({ shops }) => shops?.[0].id);
  const required = firstNeeds().filter(({ isExempt }) => !isExempt);
  return firstRegistryItems()
    .filter(({ shopId }) => shopId !== undefined && shopIds.includes(shopId))
    .flatMap(({ id: itemId, roleIds }) => {
      const attributes = firstAttributes().filter(({ itemIds }) => itemIds.includes(itemId));
      const heads = [...roleIds, ...attributes.map(({ id }) => id)];
      const typeIds = required
        .filter(({ roleId }) => heads.includes(roleId))
        .map(({ docTypeId }) => docTypeId);
      return [...new Set(typeIds)].map((docTypeId) => ({ itemId, docTypeId }));
    })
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
  const { hasTeacher, registryType } = registryRows.find(({ boxId }) => boxId === category.boxId)!;
  const items = firstRegistryItems().filter(({ boxId }) => boxId === category.boxId);
  return many(sizeOf(category), (pick, index) => {
    const type = pick(types);
    return {
      itemId: hasTeacher && index % 10 === 0 ? items[0].id : pick(items).id,
      docTypeId: type.id,
      issuedOn: issuedOn(pick(ends), type.expires_in, index),
      note: index % 9 === 4 ? pick(notes) : '',
      file: fileFor(pick(registryType === 'EMPLOYEE' ? files : filesOfThings), type.title),
      externalSourceId: index % 83 === 20 ? 1 + index : 0,
    };
  });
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
