/*
 * Checks that `withType` keeps a sent type only if it belongs to the family of the list, and
 * otherwise falls back to the usual type of that family.
 */
import type { Attachment } from '../../contract/attachments';
import { withType } from './item-type';

it.each([
  { family: 'blogging', sent: undefined, type: 'blogging' },
  { family: 'media', sent: 'vimeo', type: 'vimeo' },
  { family: 'media', sent: 'new-cloud-image', type: 'image' },
  { family: 'files', sent: 'weblink', type: 'weblink' },
  { family: 'files', sent: 'pdf', type: 'internal' },
] as const)('an item of the type "$sent" among $family counts as $type', ({ family, sent, type }) => {
  expect(withType(family, { type: sent as Attachment['type'] }).type).toBe(type);
});
