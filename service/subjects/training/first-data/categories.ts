/*
 * Builds the first categories and doc types from the registry rows and the text tables of doc
 * types. `categoryRows` numbers the categories, and the other functions derive their results from
 * it, so that ids agree everywhere. Ids follow from positions: a category or line inserted in the
 * middle shifts the ids of all that come after it.
 */
import { lines, pickAt } from '../../../data/many';
import { once } from '../../../data/once';
import type { StoredCategory, StoredDocType } from '../data';
import { docTypesByCategory, furtherDocTypes } from './doc-types';
import { registryRows } from './registries';

/**
 * Numbers run on from one registry to the next: if the first has 3 categories, the second starts
 * at 4.
 */
const categoryRows = once(() =>
  registryRows
    .flatMap(({ boxId, categories, targets }) =>
      categories.map((category) => ({ boxId, targets, ...category })),
    )
    .map((category, index) => ({ id: 1 + index, ...category })),
);

/**
 * Leads from a stored category back to its row, which has details that the stored one lacks, such
 * as `size`. The category must come from `firstCategories`, as the `!` hides a failed search.
 */
export const rowOf = (category: StoredCategory) => categoryRows().find(({ id }) => id === category.id)!;

/**
 * `MODIFY` gives the members two rights, `VIEW` and `MODIFY`; another value gives just that right,
 * and none gives an empty list. In box 501 the group's id is 5011.
 */
export const firstCategories = (): StoredCategory[] =>
  categoryRows().map(({ id, boxId, title, members }) => ({
    id,
    boxId,
    title,
    rights: (members === 'MODIFY' ? (['VIEW', 'MODIFY'] as const) : members ? [members] : []).map((type) => ({
      // Id of the group of members, which every box has from the start.
      groupId: boxId * 10 + 1,
      type,
    })),
  }));

/**
 * Further types follow directly after the main ones of their category, and `filter(Boolean)` drops
 * the empty text of categories that have none. The index of the second `map` runs across all
 * categories, so ids are unique across boxes too.
 */
export const firstDocTypes = once((): StoredDocType[] =>
  categoryRows()
    .flatMap(({ id: categoryId, boxId, title, targets }) =>
      [docTypesByCategory[title], furtherDocTypes[title] ?? '']
        .flatMap(lines)
        .filter(Boolean)
        .map((line) => ({ categoryId, context_id: boxId, targets, line })),
    )
    .map(({ line, targets, ...row }, index) => {
      // "5 ++ Aggiornamento gru mobile" gives years "5", mark "++" and the rest as text. A line
      // that doesn't fit the pattern throws here.
      const [, years, mark = '', text] = /^(\d+) (?:(\++|-) )?(.+)$/.exec(line)!;
      const isOld = mark === '-';
      const renews = isOld ? '' : mark;
      // The spaces around "|" are optional, so that "| |" yields an empty note and the reference
      // still lands in third place.
      const [title, note = '', reference = ''] = text.split(/ ?\| ?/);
      // Parents are found by counting back from this id: with "++" and id 150 they are 148 and
      // 149. An update must therefore stay directly below the types that it renews.
      const id = 101 + index;
      return {
        ...row,
        id,
        isOld,
        title,
        type: renews ? 'AGGIORNAMENTO' : 'PRIMO CORSO',
        parentIds: Array.from(renews, (_, above) => id - renews.length + above),
        expires_in: Number(years),
        duration: 4 * (1 + (index % 4)),
        target_percentage: pickAt(index)(targets),
        target_area: pickAt(index)(['COMPANY', 'SHOP', 'ROLE', 'AREA'] as const),
        required_by_law: years === '0' ? 0 : 1,
        reference,
        note,
        course_todo: '',
      };
    }),
);
