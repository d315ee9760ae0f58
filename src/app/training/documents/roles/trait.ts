import type { Designation, DocCategory, Mansione } from '../../../../contract/training';
import type { ListQuery } from '../../../core/paged-list';
import type { Scope } from '../../training-scope';

/** A role or an attribute: whoever has it needs documents of some types, and of others none. Roles name nobody. */
export type Trait = Mansione & Partial<Pick<Designation, 'employees'>>;

/** What a user decides about one. */
export type TraitWords = Pick<Trait, 'title' | 'courses' | 'exclude_courses' | 'employees'>;

/** The category that they are kept in, and where. */
export interface TraitScope extends Scope {
  readonly category: DocCategory;
}

/** Of one page. Without `query` all come at once. */
export const listPairs = ({ context_id, app_uid, category }: TraitScope, query?: ListQuery) => ({
  context_id,
  ...(query && { sort: query.by, order: query.order }),
  doc_category_id: category.id,
  ...(query && { page: query.page, per_page: query.perPage }),
  app_uid,
});

export const savePairs = ({ context_id, app_uid, category }: TraitScope) => ({
  env: 'production',
  context_id,
  app_uid,
  doc_cat_id: category.id,
});
