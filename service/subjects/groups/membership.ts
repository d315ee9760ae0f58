import type { GroupCategory } from '../../../src/contract/groups';
import { derived } from '../../data/derived';
import { groupedBy } from '../../data/grouped-by';
import type { StoredBox } from '../boxes/data';
import { pathTo } from '../boxes/tree';
import { Person, people } from '../people/data';
import { ADMINISTRATORS, GUESTS, MEMBERS, StoredGroup, groups, ungrouped } from './data';
import type { PeopleByRole } from './new-groups';

const byBox = derived([groups], () => groupedBy(groups.all, ({ boxId }) => boxId));

export const groupsOf = (boxId: number): readonly StoredGroup[] => byBox().get(boxId) ?? [];

export const groupsWith = (person: Person, boxId: number): StoredGroup[] =>
  groupsOf(boxId).filter(({ members }) => members.includes(person.id));

export const belongsTo = (person: Person, box: StoredBox): boolean =>
  groupsWith(person, box.id).length > 0 ||
  ungrouped.all.some(({ boxId, personId }) => boxId === box.id && personId === person.id);

/** Role of a person in a box, which is the lowest category of their groups: 0 for administrators, 2 for guests. */
export const roleIn = (person: Person, box: StoredBox): string =>
  groupsWith(person, box.id)
    .map(({ category }) => category)
    .sort()[0] ?? GUESTS;

export const mayEdit = (person: Person, box: StoredBox): boolean => roleIn(person, box) === ADMINISTRATORS;

export const mayEditGroup = (person: Person, group: StoredGroup, box: StoredBox): boolean =>
  group.creator_id === person.id || mayEdit(person, box);

export const mayWrite = (person: Person, box: StoredBox): boolean => roleIn(person, box) !== GUESTS;

/**
 * Whether a person manages the courses of a box: named in the box itself, or by a group of this box or one above it.
 */
export const isCourseAdmin = (person: Person, box: StoredBox): boolean =>
  !!box.courseAdmins?.includes(person.id) ||
  pathTo(box).some(({ id }) => groupsWith(person, id).some(({ looksAfterCourses }) => looksAfterCourses));

export const mayOffer = (person: Person, box: StoredBox): boolean =>
  mayEdit(person, box) || isCourseAdmin(person, box);

/** Besides administrators, people who manage courses may invite, so that they can bring in students. */
export const mayInvite = mayOffer;

export const personWithId = (id: number): Person => people.all.find((person) => person.id === id)!;

export const peopleIn = (groups: readonly StoredGroup[]): Person[] =>
  peopleWithIds(groups.flatMap(({ members }) => members));

/** Everybody who belongs to one of the boxes, with or without a group there. */
export function peopleOf(boxIds: readonly number[]): Person[] {
  const withoutGroup = ungrouped.all.filter(({ boxId }) => boxIds.includes(boxId));
  return peopleWithIds([
    ...boxIds.flatMap(groupsOf).flatMap(({ members }) => members),
    ...withoutGroup.map(({ personId }) => personId),
  ]);
}

function peopleWithIds(ids: readonly number[]): Person[] {
  const wanted = new Set(ids);
  return people.all.filter(({ id }) => wanted.has(id));
}

/** Ids of the people in a box by role, for a new context below it. */
export function membersByRole(boxId: number): PeopleByRole {
  const inGroupsOf = (wanted: GroupCategory) =>
    peopleIn(groupsOf(boxId).filter(({ category }) => category === wanted)).map(({ id }) => id);
  return {
    administrators: inGroupsOf(ADMINISTRATORS),
    members: inGroupsOf(MEMBERS),
    guests: inGroupsOf(GUESTS),
  };
}
