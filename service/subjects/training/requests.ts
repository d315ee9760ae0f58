import type { DocCategoriesReply, DocTypesReply, EmployeeSchemaView } from '../../../src/contract/training';
import { listed } from '../../requests/lists';
import type { Requests } from '../../requests/serve';
import { TOKEN } from '../../viewers/model';
import { askedCategories, askedRegistry } from './asked-scope';
import { docTypes } from './data';
import { isAmong } from './listed-certificates';
import { docTypeRecord } from './records';
import { categoriesFor, mayModify } from './rights';
import { schemaView } from './schema-view';

/** What documents can be about, and of what types. */
export const trainingRequests: Requests = {
  signedIn: {
    'GET kmxdata/category/list': ({ user, query }): DocCategoriesReply => {
      const { box, registry } = askedRegistry(user, query);
      const items = categoriesFor(user, box).map((category) => ({
        id: category.id,
        title: category.title,
        can_edit: mayModify(user, category),
      }));
      return { items, registry_type: registry.registryType };
    },

    'GET kmxdata/courses': ({ user, query }): DocTypesReply => {
      const { box, token } = askedRegistry(user, query);
      const categoryIds = askedCategories(user, box, query.doc_category_id).map(({ id }) => id);
      const { rows, total } = listed(
        docTypes.all.filter(({ categoryId }) => categoryIds.includes(categoryId)),
        { sort: 'title', order: 'asc', ...query },
        {
          texts: ({ title }) => [title],
          filters: {
            courses: ({ id }, ids) => isAmong(id, ids),
            type: ({ type }, types) => isAmong(type, types),
          },
        },
      );
      const items = rows.map(docTypeRecord);
      return { items, total, access_token_download: token };
    },

    'GET kmxdata/schema/employee/list-view': ({ user, query }): EmployeeSchemaView =>
      schemaView(askedRegistry(user, query).registry),

    'GET forge-autodesk/get-token': ({ user, query }) => {
      askedRegistry(user, query);
      return { token: TOKEN };
    },
  },
};
