import { belongsTo, groupsOf, peopleIn } from './membership';
import type { Person, StoredBox } from './model';
import { oxels } from './tree';

export const oxelsOf = (...people: Person[]): StoredBox[] =>
  oxels().filter((oxel) => people.every((person) => belongsTo(person, oxel)));

/** Everybody else in the Oxels that all of these share. */
export const peopleAround = (...people: Person[]): Person[] =>
  peopleIn(oxelsOf(...people).flatMap(({ id }) => groupsOf(id))).filter((person) => !people.includes(person));
