/*
 * Selects the documents of a box for the list and its reports. It first narrows them to the
 * categories asked for, then hands them to `listed` with one filter for each query parameter.
 * Several filters look at the item that a document belongs to, not at the document itself.
 */
import type { Certificate } from '../../../src/contract/training';
import { listed } from '../../requests/lists';
import type { SignedInAsk } from '../../requests/serve';
import { askedCategories, askedRegistry } from './asked-scope';
import { certificatesOf, docTypeWith, registryItemWith } from './records';

/** Filters documents for the list and for its reports. Without `per_page`, all pages are returned at once. */
export function listedCertificates({ user, query }: Pick<SignedInAsk, 'user' | 'query'>) {
  const { box, registry } = askedRegistry(user, query);
  const categoryIds = new Set(askedCategories(user, box, query.doc_category_id).map(({ id }) => id));
  const rows = certificatesOf(box.id).filter(({ course_id }) =>
    categoryIds.has(docTypeWith(course_id)!.categoryId),
  );
  const { profile_key_1, profile_key_2 } = query;
  const itemOf = ({ employee_id }: Certificate) => registryItemWith(employee_id)!;
  // Finds the text anywhere in the field, in upper or lower case. A field that the item lacks
  // counts as empty.
  const hasText = (row: Certificate, field = '', wanted: string) =>
    (itemOf(row).texts[field] ?? '').toLowerCase().includes(wanted.toLowerCase());
  return listed(rows, query, {
    columns: { view_certificate: ({ url }) => Number(url !== '') },
    filters: {
      issued_from: ({ issued_on }, day) => issued_on >= day,
      issued_to: ({ issued_on }, day) => issued_on <= day,
      // An empty `expires_on` sorts before any day, so documents that never expire drop out here
      // as well.
      expire_from: ({ expires_on }, day) => expires_on >= day,
      // An empty `expires_on` means that the document never expires.
      expire_by: ({ expires_on }, day) => expires_on !== '' && expires_on <= day,
      cid: ({ course_id }, ids) => isAmong(course_id, ids),
      eid: ({ employee_id }, ids) => isAmong(employee_id, ids),
      role_id: (row, id) => itemOf(row).roleIds.includes(Number(id)),
      // Items without a shop in this registry never match.
      shop_ref_id: (row, ids) => {
        const shop = registry.shops.find(({ id }) => id === itemOf(row).shopId);
        return shop !== undefined && isAmong(shop.ref_id, ids);
      },
      profile_value_1: (row, text) => hasText(row, profile_key_1, text),
      profile_value_2: (row, text) => hasText(row, profile_key_2, text),
    },
  });
}

/**
 * Compares whole entries: 2 is among `12,2` but not among `12,20`. Spaces after commas aren't
 * removed.
 */
export const isAmong = (one: unknown, listedIds: string): boolean =>
  listedIds.split(',').includes(String(one));
