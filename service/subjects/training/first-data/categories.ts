import { lines } from '../../../data/many';
import { once } from '../../../data/once';
import type { StoredCategory, StoredDocType } from '../data';
import { docTypesByCategory } from './doc-types';
import { registryRows } from './registries';

/** With how many documents each begins. */
const categoryRows = once(() =>
  registryRows
    .flatMap(({ boxId, categories }) => categories.map((category) => ({ boxId, ...category })))
    .map((category, index) => ({ id: 1 + index, ...category })),
);

export const sizeOf = (category: StoredCategory): number =>
  categoryRows().find(({ id }) => id === category.id)!.size;

export const firstCategories = (): StoredCategory[] =>
  categoryRows().map(({ id, boxId, title, members }) => ({
    id,
    boxId,
    title,
    // The group of the members, which every box begins with.
    rights: members ? [{ groupId: boxId * 10 + 1, type: members }] : [],
  }));

export const firstDocTypes = once((): StoredDocType[] =>
  categoryRows()
    .flatMap(({ id: categoryId, boxId, title }) =>
      lines(docTypesByCategory[title]).map((line) => {
        const [, years, renews, name] = /^(\d+) (\+ )?(.+)$/.exec(line)!;
        return {
          categoryId,
          context_id: boxId,
          expires_in: Number(years),
          isRenewal: Boolean(renews),
          title: name,
        };
      }),
    )
    .map(({ isRenewal, ...row }, index) => ({
      ...row,
      id: 101 + index,
      type: isRenewal ? 'AGGIORNAMENTO' : 'PRIMO CORSO',
      parentIds: isRenewal ? [100 + index] : [],
      duration: 4 * (1 + (index % 4)),
      target_percentage: 100,
      target_area: 'COMPANY',
      required_by_law: row.expires_in ? 1 : 0,
      reference: '',
      note: '',
      course_todo: '',
    })),
);
