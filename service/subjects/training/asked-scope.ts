import { refuse } from '../../requests/refusal';
import type { AskingApp } from '../boxes/apps';
import { askedApp, refuseApp } from '../boxes/asked-app';
import type { StoredBox } from '../boxes/data';
import type { Person } from '../people/data';
import { StoredCategory, StoredRegistry, registries } from './data';
import { categoriesFor, mayModify } from './rights';

/** Ids of the apps Records, Documents, Shop and Kelto Global. */
const TRAINING_APPS = ['22', '23', '33', '44'];

/** What the client sends with each page of a table. */
export const PAGED = ['sort', 'order', 'page', 'per_page'];

const ALL_CATEGORIES = '-1';

type Fields = Record<string, unknown>;

export function askedRegistry(
  user: Person,
  fields: Fields,
): { box: StoredBox; registry: StoredRegistry; token: string } {
  const asking = askedApp(user, fields, TRAINING_APPS);
  return { box: asking.box, registry: registryFor(asking), token: asking.app.token };
}

export function registryFor({ app, box }: AskingApp): StoredRegistry {
  const registry = registries.all.find(({ boxId }) => boxId === box.id);
  return registry && TRAINING_APPS.includes(app.fid) ? registry : refuseApp(box);
}

/**
 * Returns the category with this id, or all that the user may see if the id is missing or `-1`. Lists send the id as
 * `doc_category_id`, most changes as `doc_cat_id`.
 */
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
        'Questa categoria di documenti non esiste o non puoi accedervi.',
        "This document category doesn't exist, or you don't have access to it.",
      );
}

/**
 * Returns the category with this id if the user may change it. For `-1`, returns all categories that the user may
 * change. Pass `mayCreate` as `may` for a new record.
 */
export function editableCategories(
  user: Person,
  box: StoredBox,
  id: unknown,
  may = mayModify,
): StoredCategory[] {
  const editable = askedCategories(user, box, id ?? refuseMissingCategory()).filter((one) => may(user, one));
  return editable.length > 0
    ? editable
    : refuse(
        'Puoi vedere questa categoria di documenti, ma non modificarla.',
        'You can view this document category, but not edit it.',
      );
}

/** For requests that need exactly one category: `-1` for all of them is refused. */
export const editableCategory = (
  user: Person,
  box: StoredBox,
  id: unknown,
  may = mayModify,
): StoredCategory =>
  String(id) === ALL_CATEGORIES ? refuseMissingCategory() : editableCategories(user, box, id, may)[0];

const refuseMissingCategory = (): never => refuse('Scegli prima una categoria.', 'Choose a category first.');
