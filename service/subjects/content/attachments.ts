/*
 * Turns one stored item of a message into the attachment record that the client receives. The type
 * of the item selects the branch, which picks the fields to send, so an upload kept with a picture
 * or document isn't part of its record. The message and the reader matter only for tasks.
 */
import type { Attachment } from '../../../src/contract/attachments';
import { noteValues } from '../../../src/contract/notes';
import { seal } from '../../requests/tokens';
import type { StoredMessage } from '../messages/data';
import type { Person } from '../people/data';
import { taskAttachment } from '../tasks/records';
import type { StoredItem } from './data';

export function attachmentRecord(item: StoredItem, message: StoredMessage, reader: Person): Attachment {
  const { id } = item;
  // There is no default branch. With strict null checks, an item type without a case is a compile
  // error instead of an `undefined` record.
  switch (item.type) {
    case 'image':
    case 'private-image':
    case 'dropbox-image':
    case 'googledrive-image':
    case 'onedrive-image': {
      const { type, address, link } = item;
      // For pictures `res_link` carries the address, whereas for the videos below `link` does and
      // `res_link` is the still.
      return { type, id, res_link: address, link };
    }
    case 'video-file':
      return { type: item.type, id, title: item.title, link: item.address };
    case 'youtube':
    case 'vimeo':
      return { type: item.type, id, link: item.address, res_link: item.still };
    case 'internal':
      return { type: item.type, id, filename: item.filename };
    case 'dropbox':
    case 'googledrive':
    case 'onedrive':
      return { type: item.type, id, filename: item.filename, link: item.link };
    case 'weblink':
      return { type: item.type, filename: item.filename, link: item.link };
    case 'power-bi': {
      const { type, title, reportId } = item;
      // The report id was typed by a user. Encoding keeps it a single path segment: `a/b` becomes
      // `a%2Fb`.
      const embed_url = `/viewers/report/${encodeURIComponent(reportId)}`;
      return { type, id, title, pbi: { embed_url, report_id: reportId, token: seal(reportId) } };
    }
    case 'blogging':
      return { type: item.type, id, ...noteValues(item) };
    case 'planner': {
      const { type, title, descr, start, end } = item;
      return { type, id, title, descr, start, end };
    }
    case 'task':
      return taskAttachment(item, message, reader);
  }
}
