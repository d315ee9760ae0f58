/*
 * Answers two requests that span registries: a paged list of the documents to renew, and the
 * options for filtering it. Both start from `registriesFor`, which pairs each registry with the
 * categories offered to the user and drops those without any. The list then narrows these
 * categories by the query and collects rows through `renewalsIn`. The options group the same
 * categories by the kind of registry.
 */
import type { KeltoGlobalRow, KeltoTypeOption } from '../../../src/contract/training';
import { groupedBy } from '../../data/grouped-by';
import { listed } from '../../requests/lists';
import { insistOn } from '../../requests/refusal';
import type { Requests } from '../../requests/serve';
import { boxWithId } from '../boxes/tree';
import type { Person } from '../people/data';
import { PAGED, askedRegistry } from './asked-scope';
import { StoredCategory, StoredRegistry, registries } from './data';
import { presentItems } from './listed-items';
import { docTypeWith, lastDayOf } from './records';
import { kindOf } from './registry-tabs';
import { categoriesFor } from './rights';
import { FOR_EVER, documentsToRenew, standingsOf } from './standing';

/** Documents to renew, from all registries in which the user may see documents. */
export const globalRequests: Requests = {
  signedIn: {
    'GET kmxdata/report/global': ({ user, query }): { data: KeltoGlobalRow[]; total?: number } => {
      insistOn(query, 'env', ...PAGED);
      askedRegistry(user, query);
      // `expiry_on` is compared as text, which follows the calendar as long as both dates start
      // with the year. Without it, each date passes, because no text sorts before an empty one,
      // and only documents that never expire are left out.
      const { kelto_type, doc_cat_type, expiry_on = '' } = query;
      const rows = registriesFor(user)
        .filter(({ kind }) => !kelto_type || kind === kelto_type)
        .flatMap(({ registry, offered }) => {
          // Ids are numbers but query values are text, hence the conversion.
          const wanted = offered.filter(({ id }) => !doc_cat_type || String(id) === doc_cat_type);
          return renewalsIn(registry, wanted).filter(
            ({ expires_on }) => expires_on && expires_on >= expiry_on,
          );
        });
      const { rows: data, total } = listed(rows, query);
      // The total comes with the first page only. A missing page number becomes NaN, which isn't
      // above 1, so the total is sent then too.
      return { data, total: Number(query.page) > 1 ? undefined : total };
    },

    'GET kmxdata/report/filter-options/global': ({ user, query }): { items: KeltoTypeOption[] } => {
      insistOn(query, 'env');
      askedRegistry(user, query);
      const byKind = groupedBy(registriesFor(user), ({ kind }) => kind);
      // Registries of the same kind share one entry, whose list joins the categories of them all.
      const items = [...byKind].map(([key, known]) => ({
        key,
        list: known.flatMap(({ offered }) => offered).map(categoryOption),
      }));
      return { items };
    },
  },
};

/**
 * The latest documents of the types that items need, whether they expire soon or not. `expires_on` is empty for those
 * that never expire.
 */
const renewalsIn = (registry: StoredRegistry, offered: readonly StoredCategory[]): KeltoGlobalRow[] =>
  presentItems(registry).flatMap((item) =>
    documentsToRenew(standingsOf(item, FOR_EVER)).flatMap((certificate) => {
      const docType = docTypeWith(certificate.docTypeId)!;
      // Not found if the user may not see the category or the filter excludes it. The empty array
      // returned below then makes `flatMap` drop the row.
      const category = offered.find(({ id }) => id === docType.categoryId);
      // The title is trimmed because things have no `last_name`, which would leave a leading
      // space.
      const row = {
        id: certificate.id,
        type: kindOf(registry),
        registry_title: `${item.last_name} ${item.first_name}`.trim(),
        doc_type_title: docType.title,
        expires_on: lastDayOf(certificate),
      };
      return category ? { ...row, doc_cat_title: category.title } : [];
    }),
  );

/**
 * The rights of the user take effect here, so a new request should start from this list and not
 * from `registries.all`. Each registry is expected to have an existing box.
 */
const registriesFor = (user: Person) =>
  registries.all
    .map((registry) => ({
      registry,
      kind: kindOf(registry),
      offered: categoriesFor(user, boxWithId(registry.boxId)!),
    }))
    .filter(({ offered }) => offered.length > 0);

/** Includes the name of the box, since many registries have categories of the same title. */
const categoryOption = ({ id, title, boxId }: StoredCategory): KeltoTypeOption['list'][number] => ({
  id,
  title: `${title}, ${boxWithId(boxId)!.name}`,
});
