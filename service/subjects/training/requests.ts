/*
 * Answers what a client reads about a registry: its categories, its schema and the token for
 * models. Each request resolves the registry through `askedRegistry` before it replies, and none
 * of them changes any data.
 */
import type { DocCategoriesReply, EmployeeSchemaView } from '../../../src/contract/training';
import { insistOn } from '../../requests/refusal';
import type { Requests } from '../../requests/serve';
import { TOKEN } from '../../viewers/model';
import { askedCategories, askedRegistry } from './asked-scope';
import { attributesIn } from './needs';
import { categoriesFor, mayModify } from './rights';
import { schemaView } from './schema-view';

/** Categories and schema of a registry, and the token for its 3D models. */
export const trainingRequests: Requests = {
  signedIn: {
    'GET kmxdata/category/list': ({ user, query }): DocCategoriesReply => {
      insistOn(query, 'place_id');
      const { box, registry } = askedRegistry(user, query);
      // `categoriesFor` includes categories that the user may only view, so `can_edit` tells those
      // apart.
      const items = categoriesFor(user, box).map((category) => ({
        id: category.id,
        title: category.title,
        can_edit: mayModify(user, category),
      }));
      return { items, registry_type: registry.registryType };
    },

    'GET kmxdata/schema/employee/list-view': ({ user, query }): EmployeeSchemaView => {
      insistOn(query, 'place_id');
      const { box, registry } = askedRegistry(user, query);
      const offered = askedCategories(user, box, query.doc_category_id);
      // `schemaView` leaves this list to its caller. It holds only attributes of the categories
      // offered to this user.
      const listDesignation = attributesIn(offered).map(({ id, title }) => ({ id, title }));
      return { ...schemaView(registry), listDesignation };
    },

    'GET forge-autodesk/get-token': ({ user, query }) => {
      // The result is dropped, since the token is the same for all registries. The call remains
      // for the lookup itself, which runs before the token is handed out.
      askedRegistry(user, query);
      return { token: TOKEN };
    },
  },
};
