/*
 * Lists the roles of a registry, creates them and changes which doc types they require or exempt
 * from. Roles are stored inside their registry but needs in a store of their own, linked by role
 * id, so creating a role writes to both. Every request works on `offered` categories: needs
 * outside of them are neither shown nor replaced.
 */
import type { Mansione, MansioniReply } from '../../../src/contract/training';
import { newId } from '../../data/kept';
import { required } from '../../requests/fields';
import { listed } from '../../requests/lists';
import { insistOn, refuse } from '../../requests/refusal';
import type { Requests } from '../../requests/serve';
import type { StoredBox } from '../boxes/data';
import { oxelOf } from '../boxes/tree';
import { PAGED, askedCategories, askedRegistry, editableCategory } from './asked-scope';
import { StoredCategory, StoredRole, registries } from './data';
import { givenNeeds, needsRecord, replaceNeeds } from './needs';
import { mayCreate } from './rights';

/** A role belongs to the registry, the doc types that it requires to their categories. */
export const roleRequests: Requests = {
  signedIn: {
    'GET kmxdata/mansione': ({ user, query }): MansioniReply => {
      insistOn(query, 'doc_category_id', 'type_id', ...PAGED);
      const { box, registry } = askedRegistry(user, query);
      const offered = askedCategories(user, box, query.doc_category_id);
      const { rows, total } = listed(registry.listMansione, query, {
        filters: {
          // `mansione` selects by type, and other values are compared as the id of a kind: `12`
          // finds the roles whose `kindId` is 12. Text that isn't a number becomes `NaN`, which
          // equals nothing, so the list is empty.
          type_id: ({ type, kindId }, kind) =>
            kind === 'mansione' ? type === 'MANSIONE' : kindId === Number(kind),
        },
      });
      return {
        items: rows.map((role) => roleRecord(role, box, offered)),
        total,
        groups: [...registry.roleKinds],
        registry_type: registry.registryType,
      };
    },

    'POST kmxdata/mansione/course': ({ user, query, fields }): Mansione => {
      const { box, registry } = askedRegistry(user, query);
      // `mayCreate` also admits those who manage the courses of the box. The change request below
      // doesn't pass it.
      const offered = [editableCategory(user, box, query.doc_cat_id, mayCreate)];
      // `Object` turns a missing `data` into an empty object, so the title check refuses the
      // request instead of a property access failing.
      const data = Object(fields.data);
      const title = required(data.title, 'Inserisci il titolo.', 'Enter the title.').trim();
      if (registry.listMansione.some((role) => role.title.toLowerCase() === title.toLowerCase())) {
        // Titles must be unique, because imported sheets identify roles by title.
        refuse(`«${title}» esiste già.`, `“${title}” already exists.`);
      }
      // This can refuse a doc type, so it has to run before the role is stored. Otherwise a
      // refused request would leave a role without needs behind.
      const given = givenNeeds(offered, data);
      const role = { id: newId(), title, type: 'MANSIONE' as const };
      registries.change(registry, { listMansione: [...registry.listMansione, role] });
      replaceNeeds(role.id, offered, given);
      return roleRecord(role, box, offered);
    },

    // The title can't be changed here, since all categories share it.
    'PUT kmxdata/mansione/course/:id': ({ user, params, query, fields }): Mansione => {
      const { box, registry } = askedRegistry(user, query);
      const offered = [editableCategory(user, box, query.doc_cat_id)];
      const role =
        registry.listMansione.find(({ id }) => id === Number(params.id)) ??
        refuse('Questa voce non esiste più.', 'This entry no longer exists.');
      // The stored needs fill in whatever the request leaves out. If only `courses` is sent, the
      // exemptions stay as they are, while an empty `exclude_courses` removes those in this
      // category.
      const given = givenNeeds(offered, { ...needsRecord(role.id, offered), ...Object(fields.data) });
      replaceNeeds(role.id, offered, given);
      return roleRecord(role, box, offered);
    },
  },
};

/**
 * The same role can show different courses from one request to the next, since its needs are
 * limited to `offered`.
 */
const roleRecord = (
  { id, title }: StoredRole,
  box: StoredBox,
  offered: readonly StoredCategory[],
): Mansione => ({ id, title, place_id: oxelOf(box).id, ...needsRecord(id, offered) });
