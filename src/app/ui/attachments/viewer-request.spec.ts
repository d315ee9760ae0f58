import type { Attachment } from '../../../contract/attachments';
import type { Message } from '../../../contract/messages';
import { viewerRequest } from './viewer-request';

function messageWith(...types: string[]): Message {
  const attachments = types.map((type, index) => ({ type, id: index + 7 }) as Attachment);
  return { id: '3', objid: 152, attachments } as Message;
}

it.each([
  { type: 'image', request: { objid: 152, id: 7, type: 'img' } },
  { type: 'googledrive-image', request: { objid: 152, id: 7, type: 'img' } },
  { type: 'vimeo', request: { objid: 152, id: 7, type: 'vimeo' } },
  { type: 'task', request: { id: 7, type: 'task' } },
  { type: 'blogging', attached: true, request: { objid: 152, id: 7, type: 'note' } },
  { type: 'dropbox', attached: true, request: { objid: 152, id: 7, type: 'doc' } },
  { type: 'power-bi', attached: true, request: { objid: 152, id: 7, type: 'power-bi' } },
])('a message with $type opens it as $request.type', ({ type, attached, request }) => {
  const message = messageWith(type, 'image');
  const [attach] = message.attachments;
  expect(viewerRequest(message)).toEqual(attached ? { ...request, attach } : request);
});

it.each([{ types: [] }, { types: ['planner'] }, { types: ['weblink', 'image'] }])(
  'a message with $types opens as a whole',
  ({ types }) => {
    const message = messageWith(...types);
    expect(viewerRequest(message)).toEqual({ message, type: 'msg' });
  },
);
