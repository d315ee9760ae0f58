/*
 * Lists, shows, creates and changes attributes together with the document needs attached to them.
 * An attribute's own fields are kept in `attributes`, while its needs are stored separately under
 * the attribute's id, so each write is followed by `replaceNeeds`. Both kinds of write read their
 * input through `givenNeeds` and `givenAttribute`, and replies are built by `attributeRecord`.
 * Which attributes can be found depends on the categories passed to `attributeIn`.
 */
import type { Designation, DesignationsReply } from '../../../src/contract/training';
import { newId } from '../../data/kept';
import { required } from '../../requests/fields';
import { listed } from '../../requests/lists';
import { insistOn, refuse } from '../../requests/refusal';
import type { Requests, SignedInAsk } from '../../requests/serve';
import type { StoredBox } from '../boxes/data';
import { boxWithId, oxelOf } from '../boxes/tree';
import { idsIn, registryItemIn } from './asked-ids';
import { PAGED, askedCategories, askedRegistry, editableCategories, editableCategory } from './asked-scope';
import { StoredAttribute, StoredCategory, attributes, categories } from './data';
import { attributesIn, givenNeeds, needsRecord, replaceNeeds } from './needs';
import { namedItem, registryItemWith } from './records';
import { mayCreate } from './rights';

/** Attributes work like roles, but belong to one category and list the items that have them. */
export const attributeRequests: Requests = {
  signedIn: {
    'GET kmxdata/designation': ({ user, query }): DesignationsReply => {
      insistOn(query, 'doc_category_id', ...PAGED);
      const { box, registry } = askedRegistry(user, query);
      // Without an id this covers all categories that the user may see.
      const offered = askedCategories(user, box, query.doc_category_id);
      const { rows, total } = listed(attributesIn(offered), query);
      return { items: rows.map(attributeRecord), total, registry_type: registry.registryType };
    },

    'GET kmxdata/designation/course/:id': ({ user, params, query }): Designation => {
      const { box } = askedRegistry(user, query);
      return attributeRecord(attributeIn(askedCategories(user, box, query.doc_category_id), params.id));
    },

    'POST kmxdata/designation/course': ({ user, query, fields }): Designation => {
      const { box } = askedRegistry(user, query);
      // A new attribute belongs to exactly one category, so `-1` is refused here, unlike in lists.
      const category = editableCategory(user, box, query.doc_cat_id, mayCreate);
      const data = Object(fields.data);
      const given = givenNeeds([category], data);
      // The title and items are checked before `add` runs, so a refused item leaves no attribute
      // behind.
      const attribute = { id: newId(), categoryId: category.id, ...givenAttribute(box, data) };
      attributes.add(attribute);
      // Needs refer to the attribute by id, so they are written once it has one.
      replaceNeeds(attribute.id, [category], given);
      return attributeRecord(attribute);
    },

    'PUT kmxdata/designation/course/:id': (ask) => changedAttribute(ask, ask.query.doc_cat_id),
    'PATCH kmxdata/designation/:id': (ask) => changedAttribute(ask, -1),
  },
};

/** Fields that are missing in the request keep their values, including the items that have the attribute. */
function changedAttribute({ user, params, query, fields }: SignedInAsk, categoryId: unknown): Designation {
  const { box } = askedRegistry(user, query);
  // `PATCH` passes `-1` because its request isn't tied to a category: the attribute is then sought
  // in each one that the user may modify.
  const before = attributeIn(editableCategories(user, box, categoryId), params.id);
  // The current record has the same shape as the request data, so it can supply the missing
  // fields. Sending just a title keeps the items, whereas an `employees` value that isn't a list
  // overrides them and `idsIn` turns it into an empty list.
  const data = { ...attributeRecord(before), ...Object(fields.data) };
  // Taken from the stored attribute, not from the request, so a change can't move it to another
  // category.
  const category = [categoryOf(before)];
  const given = givenNeeds(category, data);
  const after = attributes.change(before, givenAttribute(box, data));
  replaceNeeds(after.id, category, given);
  return attributeRecord(after);
}

/**
 * Duplicate items are dropped by `idsIn`, and an item from another box's registry refuses the
 * whole request.
 */
const givenAttribute = (
  box: StoredBox,
  { title, employees }: Record<string, unknown>,
): Pick<StoredAttribute, 'title' | 'itemIds'> => ({
  title: required(title, 'Inserisci il titolo.', 'Enter the title.').trim(),
  itemIds: idsIn(employees).map((id) => registryItemIn(box.id, id)),
});

const attributeIn = (offered: readonly StoredCategory[], id: string): StoredAttribute =>
  attributesIn(offered).find((attribute) => attribute.id === Number(id)) ??
  refuse(
    'Questo attributo non esiste più o non puoi accedervi.',
    "This attribute no longer exists, or you don't have access to it.",
  );

/**
 * Relies on the category, its box and each listed item still being stored: if one is removed while
 * the attribute refers to it, building the record fails.
 */
function attributeRecord(attribute: StoredAttribute): Designation {
  const { id, title, itemIds } = attribute;
  const category = categoryOf(attribute);
  return {
    id,
    title,
    place_id: oxelOf(boxWithId(category.boxId)!).id,
    ...needsRecord(id, [category]),
    employees: itemIds.map((itemId) => namedItem(registryItemWith(itemId)!)),
  };
}

const categoryOf = ({ categoryId }: StoredAttribute): StoredCategory =>
  categories.all.find(({ id }) => id === categoryId)!;
