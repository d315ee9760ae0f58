import type { Attachment } from '../../../contract/attachments';
import type { Message } from '../../../contract/messages';
import type { ViewerRequest } from '../../core/broadcaster';

/** What the viewer shows of a message: one thing that came with it, the first unless told, or else all of it. */
export function viewerRequest(
  message: Message,
  attach: Attachment | undefined = message.attachments.at(0),
): ViewerRequest {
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
    case 'power-bi':
      return { objid, id: attach.id, type: attach.type };
    case 'blogging':
      return { objid, id: attach.id, type: 'note' };
    case 'internal':
    case 'onedrive':
    case 'dropbox':
    case 'googledrive':
      return { objid, id: attach.id, type: 'doc' };
    case 'task':
      return { id: attach.id, type: 'task' };
    default:
      return { message, type: 'msg' };
  }
}
