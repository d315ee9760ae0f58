import type { StoredBox } from '../boxes/data';
import { boxWithId } from '../boxes/tree';
import { groupsWith, isCourseAdmin, mayEdit } from '../groups/membership';
import type { Person } from '../people/data';
import { StoredCategory, categories } from './data';

export type CategoryRight = StoredCategory['rights'][number];

/** Users who may edit the box have all rights, others those of their groups. */
function hasRight(user: Person, { boxId, rights }: StoredCategory, types: readonly string[]): boolean {
  const ids = new Set(groupsWith(user, boxId).map(({ id }) => id));
  return (
    mayEdit(user, boxWithId(boxId)!) ||
    rights.some(({ groupId, type }) => ids.has(groupId) && types.includes(type))
  );
}

export const mayModify = (user: Person, category: StoredCategory): boolean =>
  hasRight(user, category, ['MODIFY']);

/** Besides those who may change a category, people who manage the courses of its box may create there. */
export const mayCreate = (user: Person, category: StoredCategory): boolean =>
  mayModify(user, category) || isCourseAdmin(user, boxWithId(category.boxId)!);

export const categoriesFor = (user: Person, box: StoredBox): StoredCategory[] =>
  categories.all.filter(
    (category) => category.boxId === box.id && hasRight(user, category, ['VIEW', 'MODIFY']),
  );

export const withRight = (category: StoredCategory, right: CategoryRight): CategoryRight[] => [
  ...withoutRight(category, right),
  right,
];

export const withoutRight = ({ rights }: StoredCategory, right: CategoryRight): CategoryRight[] =>
  rights.filter((one) => !isSame(right)(one));

const isSame =
  (right: CategoryRight) =>
  ({ groupId, type }: CategoryRight): boolean =>
    groupId === right.groupId && type === right.type;
