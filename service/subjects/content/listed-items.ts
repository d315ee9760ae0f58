/*
 * Turns a stored item into the record that a list shows, in the shape that its type calls for.
 * `listedItem` looks up the message first, because box, author, date and the right to edit come
 * from there, and then picks the record by type. Documents and pictures get their remaining fields
 * from `documentIn` and `pictureIn`, while tasks are left to `taskRecord`.
 */
import type { DocItem } from '../../../src/contract/files';
import type { MediaItem } from '../../../src/contract/media';
import { Note, noteValues } from '../../../src/contract/notes';
import type { PlannerEvent } from '../../../src/contract/planner';
import type { Task } from '../../../src/contract/tasks';
import { small } from '../../pictures/addresses';
import { Person, personWithId } from '../people/data';
import { taskRecord } from '../tasks/records';
import type { StoredItem } from './data';
import { messageOf } from './items';
import { origin } from './origin';

type Listed = DocItem | MediaItem | Note | PlannerEvent | Task;

/** Name by which a list sorts and finds an item: its title, or else the file name or the URL of the link. */
export const nameOf = (item: StoredItem): string =>
  item.title ||
  ('filename' in item && item.filename) ||
  (!('address' in item) && 'link' in item && item.link) ||
  '';

/** Record of an item as the lists of its box contain it. */
export function listedItem(item: StoredItem, reader: Person): Listed {
  const { id } = item;
  const message = messageOf(item);
  const from = origin(message, reader);
  const { objid, objname, date, author, author_image, edit } = from;
  switch (item.type) {
    case 'blogging':
      return { id, objid, objname, ...noteValues(item), author, authorimage: author_image, date, edit };
    case 'planner': {
      const { title, descr, start, end } = item;
      return { id, objid, objname, title, descr, start, end, allday: '0', event: '', author, edit };
    }
    case 'task':
      return taskRecord(item, message, reader);
    case 'internal':
    case 'dropbox':
    case 'googledrive':
    case 'onedrive':
    case 'weblink':
    case 'power-bi':
      return { ...from, id, type: item.type, text: item.description ?? '', ...documentIn(item) };
    default: {
      // Pictures and films end up here. Their record has name and surname apart, which `origin`
      // only gives joined, so the author is looked up again.
      const { name, surname } = personWithId(message.authorId);
      return {
        id,
        objid,
        objname,
        descr: item.description ?? '',
        type: item.type,
        author,
        author_name: name,
        author_surname: surname,
        author_image,
        edit,
        ...pictureIn(item),
      };
    }
  }
}

type DocumentType = DocItem['type'];

function documentIn(
  item: Extract<StoredItem, { type: DocumentType }>,
): Pick<DocItem, 'title' | 'content' | 'filename' | 'extension'> {
  const { title = '' } = item;
  if (item.type === 'internal') {
    const { id, filename } = item;
    // The extension is what follows the last dot: `a.b.pdf` gives `pdf`, and a name without a dot
    // gives an empty string.
    const extension = /\.([^.]+)$/.exec(filename)?.[1] ?? '';
    return { title, content: `/server/web/file/id/${id}?t=${id}`, filename, extension };
  }
  // A `power-bi` item has no `filename`, so its title stands in, or its link if the title is
  // empty.
  const filename = ('filename' in item && item.filename) || nameOf(item);
  return { title, content: item.link, filename, extension: '' };
}

function pictureIn(
  item: Extract<StoredItem, { type: MediaItem['type'] }>,
): Pick<MediaItem, 'title' | 'image' | 'image_res' | 'thumbnail'> {
  const { address: image, title = '' } = item;
  if (item.type === 'video-file') {
    return { title, image, image_res: '', thumbnail: item.upload ? '' : small(image) };
  }
  // For YouTube and Vimeo the address leads to the film, so the picture must come from `still`,
  // which can be empty. An image is its own picture.
  const picture = 'still' in item ? item.still : image;
  return { title, image, image_res: picture, thumbnail: small(picture) };
}
