/*
 * Turns a stored group into the record sent to a reader, including what this reader may do with it
 * and a short preview of its members.
 */
import type { Group } from '../../../src/contract/groups';
import { bit } from '../../requests/bit';
import type { StoredBox } from '../boxes/data';
import type { Person } from '../people/data';
import type { StoredGroup } from './data';
import { mayEditGroup, peopleIn } from './membership';

const SHOWN_PEOPLE = 5;

export function groupRecord(group: StoredGroup, reader: Person, box: StoredBox): Group {
  const { id, name, descr, category, active, members } = group;
  // The total counts the people found, before the preview is cut to five, so a group of 32 shows 5
  // and reports 32.
  const people = peopleIn([group]);
  return {
    id,
    name,
    descr,
    category,
    active: bit(active),
    edit: bit(mayEditGroup(reader, group, box)),
    in: members.includes(reader.id) ? 1 : 0,
    members: {
      people: people
        .slice(0, SHOWN_PEOPLE)
        .map(({ id: idu, uid, name, image }) => ({ idu, uid, name, image })),
      total: people.length,
    },
  };
}
