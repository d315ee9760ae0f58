/*
 * Checks which type `sharedItem` gives an item, depending on the app that lists it, and when it
 * empties a title.
 */
import type { Attachment } from '../../contract/attachments';
import { sharedItem } from './shared-item';

it.each([
  { app: 'blogging', item: {}, type: 'blogging' },
  { app: 'media', item: { type: 'vimeo' }, type: 'vimeo' },
  { app: 'media', item: { type: 'new-cloud-image' }, type: 'image' },
  { app: 'files', item: { type: 'weblink' }, type: 'weblink' },
  { app: 'files', item: { type: 'pdf' }, type: 'internal' },
] as const)('an item in $app with $item is shown as $type', ({ app, item, type }) => {
  // The cast lets `type` be read from `{}` too, where it is undefined and the app's usual type
  // applies.
  const { type: sent } = item as { type?: Attachment['type'] };
  expect(sharedItem({ type: sent, title: 'Noce' }, app).type).toBe(type);
});

// `power-bi` keeps its title because `hasFilename` excludes it.
it.each([
  { type: 'internal', title: '' },
  { type: 'power-bi', title: 'Ore' },
] as const)('a title that repeats the file name, of the type $type, becomes "$title"', ({ type, title }) => {
  expect(sharedItem({ type, title: 'Ore', filename: 'Ore' }, 'files').title).toBe(title);
});
