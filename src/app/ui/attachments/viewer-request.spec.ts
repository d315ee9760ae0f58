/*
 * Checks which request opens a message in the viewer. The first attachment alone decides between a
 * single item and the whole message.
 */
import type { Attachment } from '../../../contract/attachments';
import type { Message } from '../../../contract/messages';
import { viewerRequest } from './viewer-request';

/**
 * Ids count up from 7 in the order of `types`, so an expected `id: 7` stands for the first
 * attachment.
 */
function messageWith(...types: string[]): Message {
  const attachments = types.map((type, index) => ({ type, id: index + 7 }) as Attachment);
  return { id: '3', objid: 152, attachments } as Message;
}

it.each([
  { type: 'image', request: { objid: 152, id: 7, type: 'img' } },
  { type: 'googledrive-image', request: { objid: 152, id: 7, type: 'img' } },
  { type: 'vimeo', request: { objid: 152, id: 7, type: 'vimeo' } },
  { type: 'blogging', request: { objid: 152, id: 7, type: 'note' } },
  { type: 'dropbox', request: { objid: 152, id: 7, type: 'doc' } },
  { type: 'power-bi', request: { objid: 152, id: 7, type: 'power-bi' } },
])('a message with $type opens it as $request.type', ({ type, request }) => {
  // The image that follows has id 8 and must not influence the request.
  expect(viewerRequest(messageWith(type, 'image'))).toEqual(request);
});

it('a task opens beside its message, which the service may not send with the task', () => {
  const message = messageWith('task');
  expect(viewerRequest(message)).toEqual({ id: 7, type: 'task', message });
});

// The last row shows that a leading link opens the whole message even if an image comes after it.
it.each([{ types: [] }, { types: ['planner'] }, { types: ['weblink', 'image'] }])(
  'a message with $types opens as a whole',
  ({ types }) => {
    const message = messageWith(...types);
    expect(viewerRequest(message)).toEqual({ message, type: 'msg' });
  },
);
