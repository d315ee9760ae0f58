/*
 * Lists, grants and withdraws the rights of groups on a category, and tells whether a user may
 * modify a category. The requests about group rights go through `askedCategory`, which resolves
 * the box, the registry, the right type and the category before anything is read or changed. Both
 * changes store a new `rights` array instead of altering the old one.
 */
import type { KmxGroupSetting } from '../../../src/contract/training';
import { refuse } from '../../requests/refusal';
import type { Requests, SignedInAsk } from '../../requests/serve';
import { editableBoxFor } from '../boxes/asked-box';
import { groupsOf } from '../groups/membership';
import { askedCategories, askedRegistry, editableCategory } from './asked-scope';
import { StoredCategory, categories } from './data';
import { groupIn } from './group-requests';
import { CategoryRight, mayModify, withRight, withoutRight } from './rights';

/** Which groups may see a category (`VIEW`), and which may change it (`MODIFY`). */
export const categoryRightRequests: Requests = {
  signedIn: {
    'GET kmxdata/kelto/setting/groups/:boxId/:categoryId': ({ user, params, query }) => {
      // The ids from the path come after the spread, so they win over query parameters of the same
      // name.
      const { category, type } = askedCategory(user, {
        ...query,
        context_id: params.boxId,
        doc_category_id: params.categoryId,
      });
      // A right whose group isn't among the groups of the box yields no entry, instead of one
      // without a name.
      return category.rights
        .filter((right) => right.type === type)
        .flatMap(({ groupId }) => groupsOf(category.boxId).filter(({ id }) => id === groupId))
        .map(({ id, name }): Pick<KmxGroupSetting, 'id' | 'name'> => ({ id, name }));
    },

    'POST kmxdata/kelto/setting/groups': ({ user, fields }) => {
      const { category, right } = askedRight(user, fields);
      // `withRight` first removes an equal right, so granting the same one twice leaves a single
      // entry.
      categories.change(category, { rights: withRight(category, right) });
    },

    'DELETE kmxdata/kelto/setting/groups': ({ user, query }) => {
      const { category, right } = askedRight(user, query);
      // Withdrawing a right that the group doesn't have leaves the list as it was.
      categories.change(category, { rights: withoutRight(category, right) });
    },

    'GET kmxdata/kelto/can-edit': ({ user, query }) => {
      const { box } = askedRegistry(user, query);
      // One modifiable category is enough for `true`. If there are no categories, the answer is
      // `false`.
      return {
        can_edit: askedCategories(user, box, query.doc_cat_id).some((category) => mayModify(user, category)),
      };
    },
  },
};

type Fields = Record<string, unknown>;

function askedRight(
  user: SignedInAsk['user'],
  fields: Fields,
): { category: StoredCategory; right: CategoryRight } {
  const { category, type } = askedCategory(user, fields);
  // The group is looked up in the box of the category, so a right is built only from a group found
  // there.
  return { category, right: { groupId: groupIn(category.boxId, fields.group_id).id, type } };
}

function askedCategory(
  user: SignedInAsk['user'],
  fields: Fields,
): { category: StoredCategory; type: CategoryRight['type'] } {
  const box = editableBoxFor(user, fields.context_id);
  askedRegistry(user, fields);
  // The value is `unknown`, and the comparisons below narrow it to the two rights. They are exact,
  // so `view` is refused.
  const type = fields.acl_type;
  return {
    category: editableCategory(user, box, fields.doc_category_id),
    type:
      type === 'VIEW' || type === 'MODIFY'
        ? type
        : refuse('Questo diritto non esiste.', "This right doesn't exist."),
  };
}
