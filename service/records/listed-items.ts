import type { DocItem } from '../../src/contract/files';
import { personWithId } from '../data/membership';
import { mayDelete } from '../data/messages';
import type { Person, StoredItem, StoredMessage } from '../data/model';
import { boxWithId } from '../data/tree';
import { bit } from './bit';

/** What came with a message, as the lists of its box give it. */
export function listedItem(item: StoredItem, message: StoredMessage, reader: Person): DocItem {
  switch (item.type) {
    case 'weblink': {
      const { id, type, link } = item;
      // A list has nothing else to show for a link that nobody gave a name.
      const filename = item.filename || link;
      return {
        ...origin(message, reader),
        id,
        type,
        title: filename,
        text: '',
        content: link,
        filename,
        extension: '',
      };
    }
    default:
      throw new Error(`No list tells of "${item.type}" yet`);
  }
}

/** Where it came from, and what the reader may do with it. */
function origin(message: StoredMessage, reader: Person) {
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
