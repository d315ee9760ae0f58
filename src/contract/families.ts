import type { Attachment } from './attachments';

/**
 * Group of attachment types that is shown in one app: media, documents, notes, tasks or events. A message has
 * attachments of one family only.
 */
export type Family = 'media' | 'files' | 'blogging' | 'task' | 'planner';

export const families: Record<Attachment['type'], Family> = {
  image: 'media',
  'private-image': 'media',
  'dropbox-image': 'media',
  'googledrive-image': 'media',
  'onedrive-image': 'media',
  'video-file': 'media',
  youtube: 'media',
  vimeo: 'media',
  internal: 'files',
  dropbox: 'files',
  googledrive: 'files',
  onedrive: 'files',
  weblink: 'files',
  'power-bi': 'files',
  blogging: 'blogging',
  planner: 'planner',
  task: 'task',
};
