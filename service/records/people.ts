/*
 * Describes people and groups for a reader, with flags for what that reader may change. The rights
 * come from the box that the caller passes, so it has to be the one that the person or group is
 * looked at in.
 */
import type { Group } from '../../src/contract/groups';
import type { Member } from '../../src/contract/people';
import { mayEdit, peopleIn } from '../data/membership';
import type { Person, StoredBox, StoredGroup } from '../data/model';
import { bit } from './bit';

const SHOWN_PEOPLE = 5;

/** `edit` tells whether the reader may change the person's groups: nobody changes those of the owner. */
export function memberRecord(person: Person, reader: Person, box?: StoredBox, active = true): Member {
  const { id: idu, uid, name, surname, email, image } = person;
  // Without a box nothing can be edited.
  const edit = box !== undefined && mayEdit(reader, box) && box.owner_id !== idu;
  return { idu, uid, name, surname, email, image, edit: bit(edit), active: bit(active) };
}

export function groupRecord(group: StoredGroup, reader: Person, box: StoredBox): Group {
  const { id, name, descr, category, active, members } = group;
  // `total` counts the whole list before the cut: of 8 people, 5 are listed and `total` is 8.
  const people = peopleIn([group]);
  return {
    id,
    name,
    descr,
    category,
    active: bit(active),
    edit: bit(mayEdit(reader, box)),
    in: members.includes(reader.id) ? 1 : 0,
    members: {
      people: people
        .slice(0, SHOWN_PEOPLE)
        .map(({ id: idu, uid, name, image }) => ({ idu, uid, name, image })),
      total: people.length,
    },
  };
}
