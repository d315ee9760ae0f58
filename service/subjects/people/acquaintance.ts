import type { StoredBox } from '../boxes/data';
import { childrenOf, oxels } from '../boxes/tree';
import { belongsTo, groupsOf, peopleIn } from '../groups/membership';
import type { Person } from './data';

export const oxelsOf = (...people: Person[]): StoredBox[] =>
  oxels().filter((oxel) => people.every((person) => belongsTo(person, oxel)));

/** Everybody else in the Oxels that all of these share. */
export const peopleAround = (...people: Person[]): Person[] =>
  peopleIn(oxelsOf(...people).flatMap(({ id }) => groupsOf(id))).filter((person) => !people.includes(person));

/** Where one has no part in a context, those below it that one has a part in stand in its place. */
export const contextsIn = (boxId: number, person: Person): StoredBox[] =>
  childrenOf(boxId).flatMap((child) => (belongsTo(person, child) ? [child] : contextsIn(child.id, person)));
