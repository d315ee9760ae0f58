import type { Designation, DocCategory, Mansione } from '../../../../contract/training';
import type { ListQuery } from '../../../core/paged-list';
import type { Scope } from '../../training-scope';

/**
 * A role or an attribute of people or things. It requires documents of some types (`courses`) and exempts from others
 * (`exclude_courses`). Only attributes have `employees`, the people or things that have the attribute.
 */
export type Trait = Mansione & Partial<Pick<Designation, 'employees'>>;

/** What the user can edit of a role or an attribute. */
export type TraitWords = Pick<Trait, 'title' | 'courses' | 'exclude_courses' | 'employees'>;

/** Where roles and attributes are stored: an app of a box, and one of its categories. */
export interface TraitScope extends Scope {
  readonly category: DocCategory;
}

/** Query parameters for a list of roles or attributes. Without `query`, the service returns all at once. */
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
