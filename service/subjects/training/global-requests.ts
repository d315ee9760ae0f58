import type { KeltoGlobalRow, KeltoTypeOption } from '../../../src/contract/training';
import { groupedBy } from '../../data/grouped-by';
import { listed } from '../../requests/lists';
import type { Requests } from '../../requests/serve';
import { boxWithId } from '../boxes/tree';
import type { Person } from '../people/data';
import { isIn } from './asked-certificate';
import { askedRegistry } from './asked-scope';
import { StoredCategory, categories, registries } from './data';
import { presentItems } from './listed-items';
import { docTypeWith, lastDayOf } from './records';
import { kindOf } from './registry-tabs';
import { categoriesFor } from './rights';
import { FOR_EVER, documentsToRenew, standingsOf } from './standing';

/** What runs out in all registries of which somebody may see documents. */
export const globalRequests: Requests = {
  signedIn: {
    'GET kmxdata/report/global': ({ user, query }): { data: KeltoGlobalRow[]; total: number } => {
      askedRegistry(user, query);
      const { kelto_type, doc_cat_type, expiry_on = FOR_EVER } = query;
      const rows = registriesFor(user)
        .filter(({ kind }) => !kelto_type || kind === kelto_type)
        .flatMap(({ registry, kind, offered }) => {
          const wanted = offered.filter(({ id }) => !doc_cat_type || id === Number(doc_cat_type));
          return presentItems(registry).flatMap((item) =>
            documentsToRenew(standingsOf(item, expiry_on))
              .filter(({ docTypeId }) => isIn(wanted, docTypeWith(docTypeId)!))
              .map((certificate) => {
                const docType = docTypeWith(certificate.docTypeId)!;
                return {
                  id: certificate.id,
                  type: kind,
                  registry_title: `${item.last_name} ${item.first_name}`.trim(),
                  doc_cat_title: categories.all.find(({ id }) => id === docType.categoryId)!.title,
                  doc_type_title: docType.title,
                  expires_on: lastDayOf(certificate),
                };
              }),
          );
        });
      const { rows: data, total } = listed(rows, query);
      return { data, total };
    },

    'GET kmxdata/report/filter-options/global': ({ user, query }): { items: KeltoTypeOption[] } => {
      askedRegistry(user, query);
      const byKind = groupedBy(registriesFor(user), ({ kind }) => kind);
      const items = [...byKind].map(([key, known]) => ({
        key,
        list: known.flatMap(({ offered }) => offered).map(categoryOption),
      }));
      return { items };
    },
  },
};

const registriesFor = (user: Person) =>
  registries.all
    .map((registry) => ({
      registry,
      kind: kindOf(registry),
      offered: categoriesFor(user, boxWithId(registry.boxId)!),
    }))
    .filter(({ offered }) => offered.length > 0);

/** Many registries call a category the same. */
const categoryOption = ({ id, title, boxId }: StoredCategory): KeltoTypeOption['list'][number] => ({
  id,
  title: `${title}, ${boxWithId(boxId)!.name}`,
});
