import type { Attachment } from '../../../contract/attachments';
import { families } from '../../../contract/families';
import type { Message } from '../../../contract/messages';
import type { ViewedItem, ViewerRequest } from '../../core/broadcaster';

/** What the viewer calls a thing that came with a message. */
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

/** What the viewer shows of a message: one thing that came with it, the first unless told, or else all of it. */
export function viewerRequest(
  message: Message,
  attach: Attachment | undefined = message.attachments.at(0),
): ViewerRequest {
  if (!attach || attach.type === 'planner' || attach.type === 'weblink' || !(attach.type in families)) {
    return { message, type: 'msg' };
  }
  const { id, type } = attach;
  return type === 'task' ? { id, type } : { objid: message.objid, id, type: viewedAs(type) };
}
