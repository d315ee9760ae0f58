import type { StoredBox } from '../boxes/data';
import { boxWithId } from '../boxes/tree';
import { groupsWith, mayEdit } from '../groups/membership';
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

export const categoriesFor = (user: Person, box: StoredBox): StoredCategory[] =>
  categories.all.filter(
    (category) => category.boxId === box.id && hasRight(user, category, ['VIEW', 'MODIFY']),
  );

/** `MODIFY` includes `VIEW`, since nobody can change a category without seeing it. */
export function withRight({ rights }: StoredCategory, { groupId, type }: CategoryRight): CategoryRight[] {
  const types = type === 'MODIFY' ? (['VIEW', 'MODIFY'] as const) : [type];
  const added = types.map((one) => ({ groupId, type: one }));
  return [...rights, ...added.filter((one) => !rights.some(isSame(one)))];
}

export const withoutRight = ({ rights }: StoredCategory, right: CategoryRight): CategoryRight[] =>
  rights.filter((one) => !isSame(right)(one));

const isSame =
  (right: CategoryRight) =>
  ({ groupId, type }: CategoryRight): boolean =>
    groupId === right.groupId && type === right.type;
