/*
 * Lists, creates, changes and deletes document types on behalf of a signed-in user. Each handler
 * first resolves the registry and the categories open to that user, and touches `docTypes` only
 * with what that step returns. Reading goes through `askedCategories`, while changing and deleting
 * share `editableDocTypeOf`. Deletion also works on `certificates` and `needs`, which refer to
 * types by id.
 */
import type { DocType, DocTypesReply } from '../../../src/contract/training';
import { newId } from '../../data/kept';
import { insistOn, refuse } from '../../requests/refusal';
import { listed } from '../../requests/lists';
import type { Requests, SignedInAsk } from '../../requests/serve';
import { docTypeIn, isIn } from './asked-certificate';
import { PAGED, askedCategories, askedRegistry, editableCategories, editableCategory } from './asked-scope';
import { StoredDocType, certificates, docTypes, needs } from './data';
import { docTypeChanges, newDocType } from './given-doc-type';
import { isAmong } from './listed-certificates';
import { docTypeRecord } from './records';
import { reportToken } from './report-token';
import { mayCreate } from './rights';

/** Types of training documents. Requests call them courses. */
export const docTypeRequests: Requests = {
  signedIn: {
    'GET kmxdata/courses': ({ user, query }): DocTypesReply => {
      // A single filled `PAGED` parameter counts as a request for a page, and then all of them are
      // insisted on. A query with none of them needs only `env` and `doc_category_id`.
      const isPaged = PAGED.some((name) => query[name]);
      insistOn(query, 'env', 'doc_category_id', ...(isPaged ? PAGED : []));
      const { box } = askedRegistry(user, query);
      const offered = askedCategories(user, box, query.doc_category_id);
      // Old types are left out only if the query names a `place_id`; without one they stay in the
      // list. Since `...query` comes last, a `sort` or `order` in the query replaces the default
      // order by title.
      const { rows, total } = listed(
        docTypes.all.filter((docType) => isIn(offered, docType) && !(query.place_id && docType.isOld)),
        { sort: 'title', order: 'asc', ...query },
        {
          texts: ({ title }) => [title],
          filters: {
            // The filter named `courses` compares ids of types, not titles.
            courses: ({ id }, ids) => isAmong(id, ids),
            type: ({ type }, types) => isAmong(type, types),
          },
        },
      );
      const access_token_download = reportToken(user, query.app_uid);
      return { items: rows.map(docTypeRecord), total, access_token_download };
    },

    'POST kmxdata/courses': ({ user, fields }): DocType => {
      const { box } = askedRegistry(user, fields);
      // Here the category comes from the body and is checked with `mayCreate`, unlike in the other
      // two writing requests, which read `doc_cat_id` from the query.
      const category = editableCategory(user, box, fields.document_category_id, mayCreate);
      // `id` comes after the spread, so the new id wins over anything that `newDocType` might
      // return under that name.
      const docType = { ...newDocType(category, fields), id: newId() };
      docTypes.add(docType);
      return docTypeRecord(docType);
    },

    'PATCH kmxdata/courses/:id': (ask): Partial<DocType> => {
      const docType = editableDocTypeOf(ask);
      // Only the values of the body are passed on; the names of its fields play no part here.
      const changed = docTypes.change(docType, docTypeChanges(docType, Object.values(ask.fields)));
      // These three keys are blanked after the spread, so the reply to a change carries no values
      // for them. Moving the spread to the end would bring them back.
      return { ...docTypeRecord(changed), id: undefined, context_id: undefined, course_todo: undefined };
    },

    // A type that still has documents can't be deleted: they are proofs that nobody could restore. Deleting any other
    // type also removes it from the roles, attributes and updates that refer to it.
    'DELETE kmxdata/courses/:id': (ask) => {
      // This lookup comes before the count, so a type outside the user's editable categories is
      // never counted or removed.
      const { id } = editableDocTypeOf(ask);
      const documentCount = certificates.all.filter(({ docTypeId }) => docTypeId === id).length;
      // The removals below rely on `refuse` not returning: nothing else stops them while documents
      // still use the type.
      if (documentCount > 0) {
        refuse(
          `Non puoi eliminare questo tipo, perché ci sono ancora documenti che lo usano: ${documentCount}. Prima eliminali o assegna loro un altro tipo.`,
          `You can't delete this type, because documents still use it: ${documentCount}. First delete them or give them another type.`,
        );
      }
      // Requirements and exemptions alike are removed, as the test looks at the type's id and not
      // at `isExempt`.
      needs.remove(({ docTypeId }) => docTypeId === id);
      docTypes.remove((docType) => docType.id === id);
      // Updates of the deleted type lose it as a parent but remain. If 140 is deleted, `parentIds`
      // of [140, 141] becomes [141]. Types without this parent are returned as the same object.
      docTypes.changeEach((docType) =>
        docType.parentIds.includes(id)
          ? { ...docType, parentIds: docType.parentIds.filter((parentId) => parentId !== id) }
          : docType,
      );
    },
  },
};

/**
 * Finds the type that a change or deletion is about. The category is taken from `doc_cat_id` in
 * the query for both, and the id in the path is looked up only within the categories that this
 * user may edit.
 */
function editableDocTypeOf({ user, params, query }: SignedInAsk): StoredDocType {
  const { box } = askedRegistry(user, query);
  const offered = editableCategories(user, box, query.doc_cat_id);
  return docTypeIn(offered, params.id);
}
