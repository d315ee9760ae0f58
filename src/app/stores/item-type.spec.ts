import type { Attachment } from '../../contract/attachments';
import { withType } from './item-type';

it.each([
  { app: 'blogging', sent: undefined, type: 'blogging' },
  { app: 'media', sent: 'vimeo', type: 'vimeo' },
  { app: 'media', sent: 'new-cloud-image', type: 'image' },
  { app: 'files', sent: 'weblink', type: 'weblink' },
  { app: 'files', sent: 'pdf', type: 'internal' },
] as const)('an item of the type "$sent" in the app $app counts as $type', ({ app, sent, type }) => {
  expect(withType(app, { type: sent as Attachment['type'] }).type).toBe(type);
});
