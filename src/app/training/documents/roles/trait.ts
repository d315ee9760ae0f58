import type { Designation, DocCategory, Mansione } from '../../../../contract/training';
import type { ListFilters, ListQuery } from '../../../core/paged-list';
import type { TrainingIds } from '../../open-training-ids';

/**
 * A role or an attribute of people or things. It requires documents of some types (`courses`) and exempts from others
 * (`exclude_courses`). Only attributes have `employees`, the people or things that have the attribute.
 */
export interface Trait extends Mansione, Partial<Pick<Designation, 'employees'>> {
  /** Filters of the list that has shown this record. A group, such as a team, is found only among those of its type. */
  readonly filters?: ListFilters;
}

/** What the user can edit of a role or an attribute. */
export type TraitValues = Required<Pick<Trait, 'title' | 'courses' | 'exclude_courses'>> &
  Pick<Trait, 'employees'>;

/** Where roles and attributes are stored: an app of a box, and one of its categories. */
export interface TraitPlace extends TrainingIds {
  readonly category: DocCategory;
}

/** Query parameters for a page of roles or attributes. */
export const listPairs = (
  { context_id, app_uid, category }: TraitPlace,
  { by: sort, order, page, perPage: per_page }: ListQuery,
) => ({ context_id, sort, order, doc_category_id: category.id, page, per_page, app_uid });

export const savePairs = ({ context_id, app_uid, category }: TraitPlace) => ({
  env: 'production',
  context_id,
  app_uid,
  doc_cat_id: category.id,
});
