import type { Member } from '../../../src/contract/people';
import { bit } from '../../requests/bit';
import type { StoredBox } from '../boxes/data';
import { mayEdit } from '../groups/membership';
import type { Person } from './data';

/** What every list of people contains. */
export const personRecord = ({ id: idu, uid, name, surname, image }: Person): Member => ({
  idu,
  uid,
  name,
  surname,
  image,
});

/** `edit` tells whether the reader may change the person's groups in the box. The owner's groups cannot be changed. */
export function memberRecord(person: Person, reader: Person, box?: StoredBox, active = true): Member {
  const edit = box !== undefined && mayEdit(reader, box) && box.owner_id !== person.id;
  return { ...personRecord(person), edit: bit(edit), active: bit(active) };
}
