import type { StoredBox } from '../boxes/data';
import { childrenOf, oxels } from '../boxes/tree';
import { belongsTo, peopleOf } from '../groups/membership';
import type { Person } from './data';

export const oxelsOf = (...people: Person[]): StoredBox[] =>
  oxels().filter((oxel) => people.every((person) => belongsTo(person, oxel)));

/** Everybody else in the Oxels that all of the given people share. */
export const peopleAround = (...people: Person[]): Person[] =>
  peopleOf(oxelsOf(...people).map(({ id }) => id)).filter((person) => !people.includes(person));

/** Contexts right below a box. A context that the person doesn't belong to is replaced by those below it. */
export const contextsIn = (boxId: number, person: Person): StoredBox[] =>
  childrenOf(boxId).flatMap((child) => (belongsTo(person, child) ? [child] : contextsIn(child.id, person)));
