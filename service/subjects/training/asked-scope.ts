import { refuse } from '../../requests/refusal';
import { AskingApp, appsOn } from '../boxes/apps';
import { boxFor } from '../boxes/asked-box';
import type { StoredBox } from '../boxes/data';
import type { Person } from '../people/data';
import { StoredCategory, StoredRegistry, registries } from './data';
import { categoriesFor, mayModify } from './rights';

/** Records, documents, the shop and the statistics of all. */
const TRAINING_APPS = ['22', '23', '33', '44'];

const ALL_CATEGORIES = '-1';

type Fields = Record<string, unknown>;

/** Rights are kept by instance: another app of the box, or the same one of another box, is no good. */
export function askedRegistry(
  user: Person,
  { context_id, app_uid }: Fields,
): { box: StoredBox; registry: StoredRegistry; token: string } {
  const box = boxFor(user, context_id);
  const app = appsOn(box).find((one) => one.app_uid === app_uid);
  return app ? { box, registry: registryFor({ app, box }), token: app.token } : refuseApp();
}

export function registryFor({ app, box }: AskingApp): StoredRegistry {
  const registry = registries.all.find(({ boxId }) => boxId === box.id);
  return registry && TRAINING_APPS.includes(app.fid) ? registry : refuseApp();
}

const refuseApp = (): never =>
  refuse('Questa app non è attiva in questo spazio.', 'This app is not switched on in this space.');

/** Lists name the category in another way than changes do. Without one they mean all. */
export function askedCategories(
  user: Person,
  box: StoredBox,
  id: unknown = ALL_CATEGORIES,
): StoredCategory[] {
  const offered = categoriesFor(user, box);
  const wanted = offered.filter((category) => [ALL_CATEGORIES, String(category.id)].includes(String(id)));
  return wanted.length > 0 || String(id) === ALL_CATEGORIES
    ? wanted
    : refuse(
        'Questa categoria non esiste, o non è per te.',
        'There is no such category, or it is not for you.',
      );
}

/** Those that the user may change, out of the one or of all that a change names. */
export function editableCategories(user: Person, box: StoredBox, id: unknown): StoredCategory[] {
  const editable = askedCategories(user, box, id ?? refuseWithout()).filter((one) => mayModify(user, one));
  return editable.length > 0
    ? editable
    : refuse('Qui puoi leggere, ma non modificare.', 'You can read here, but not change anything.');
}

/** What is new belongs to a single one. */
export const editableCategory = (user: Person, box: StoredBox, id: unknown): StoredCategory =>
  String(id) === ALL_CATEGORIES ? refuseWithout() : editableCategories(user, box, id)[0];

const refuseWithout = (): never => refuse('Scegli prima una categoria.', 'Choose a category first.');
