/*
 * Turns a message into the request that opens the viewer, choosing the kind by the type of the
 * first attachment. Several sources share one kind: 'dropbox-image' becomes 'img', 'dropbox'
 * becomes 'doc'.
 */
import type { Message } from '../../contract/records';
import type { ViewerRequest } from '../core/broadcaster';

/** What the viewer shows of a message: the first thing that came with it, or else the message itself. */
export function viewerRequest(message: Message): ViewerRequest {
  // Undefined if there are no attachments, which leads to the default case, like an unlisted type.
  const attach = message.attachments.at(0);
  const { objid } = message;
  switch (attach?.type) {
    case 'image':
    case 'private-image':
    case 'onedrive-image':
    case 'dropbox-image':
    case 'googledrive-image':
      return { objid, id: attach.id, type: 'img' };
    case 'youtube':
    case 'vimeo':
    case 'video-file':
      return { objid, id: attach.id, type: attach.type };
    case 'blogging':
      return { objid, id: attach.id, type: 'note', attach };
    case 'internal':
    case 'onedrive':
    case 'dropbox':
    case 'googledrive':
      return { objid, id: attach.id, type: 'doc', attach };
    case 'power-bi':
      return { objid, id: attach.id, type: 'power-bi', attach };
    case 'task':
      // A task is requested by its own id alone, without the message's objid.
      return { id: attach.id, type: 'task' };
    default:
      return { message, type: 'msg' };
  }
}
