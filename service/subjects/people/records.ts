import type { Member } from '../../../src/contract/people';
import { bit } from '../../requests/bit';
import type { StoredBox } from '../boxes/data';
import { mayEdit } from '../groups/membership';
import type { Person } from './data';

/** `edit` tells whether the reader may change the person's groups in the box. The owner's groups cannot be changed. */
export function memberRecord(person: Person, reader: Person, box?: StoredBox, active = true): Member {
  const { id: idu, uid, name, surname, email, image } = person;
  const edit = box !== undefined && mayEdit(reader, box) && box.owner_id !== idu;
  return { idu, uid, name, surname, email, image, edit: bit(edit), active: bit(active) };
}
