import { bit } from '../../requests/bit';
import { boxWithId } from '../boxes/tree';
import type { StoredMessage } from '../messages/data';
import { mayDelete } from '../messages/reading';
import { Person, personWithId } from '../people/data';

/** Box, author and date of an item, and whether the reader may change it. */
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
