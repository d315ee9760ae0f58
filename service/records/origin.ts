import { personWithId } from '../data/membership';
import { mayDelete } from '../data/messages';
import type { Person, StoredMessage } from '../data/model';
import { boxWithId } from '../data/tree';
import { bit } from './bit';

/** Where something came from that came with a message, and what the reader may do with it. */
export function origin(message: StoredMessage, reader: Person) {
  const { id: objid, name: objname, parentid } = boxWithId(message.boxId)!;
  const { name, surname, image } = personWithId(message.authorId);
  return {
    objid,
    objname,
    objtype: parentid ? 'context' : 'place',
    date: message.date,
    author: `${name} ${surname}`,
    author_image: image,
    edit: bit(mayDelete(reader, message)),
  } as const;
}
