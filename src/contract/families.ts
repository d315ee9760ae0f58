import type { Attachment } from './attachments';

/** Pictures and films, documents, notes, tasks, dates: messages bring one of these at a time, and boxes list them so. */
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
