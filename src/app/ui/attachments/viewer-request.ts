import type { Attachment } from '../../../contract/attachments';
import { families } from '../../../contract/families';
import type { Message } from '../../../contract/messages';
import type { ViewedItem, ViewerRequest } from '../../core/broadcaster';

/** Converts the type of an attachment into the type that the viewer expects. */
export function viewedAs(type: Exclude<Attachment['type'], 'planner'>): ViewedItem['type'] {
  switch (type) {
    case 'youtube':
    case 'vimeo':
    case 'video-file':
    case 'power-bi':
    case 'task':
      return type;
    case 'blogging':
      return 'note';
    default:
      return families[type] === 'media' ? 'img' : 'doc';
  }
}

/**
 * Returns the request that opens `attach` in the viewer, by default the first attachment of the message. The viewer
 * shows the whole message if it has no attachments, or if `attach` is a link, a calendar event or of an unknown type.
 */
export function viewerRequest(
  message: Message,
  attach: Attachment | undefined = message.attachments.at(0),
): ViewerRequest {
  if (!attach || attach.type === 'planner' || attach.type === 'weblink' || !(attach.type in families)) {
    return { message, type: 'msg' };
  }
  const { id, type } = attach;
  return type === 'task' ? { id, type, message } : { objid: message.objid, id, type: viewedAs(type) };
}
