import {
  mdiCalendarOutline,
  mdiChartBoxOutline,
  mdiClipboardCheckOutline,
  mdiDropbox,
  mdiFileDocumentMultipleOutline,
  mdiGoogleDrive,
  mdiImageOutline,
  mdiLinkVariant,
  mdiMicrosoftOnedrive,
  mdiMovieOutline,
  mdiNoteTextOutline,
  mdiVimeo,
  mdiYoutube,
} from '@mdi/js';

import type { CreateData } from '../../core/create-data';
import type { TextKey } from '../../startup/translations';
import type { AttachmentType } from './attachment';

/** Key of an attachment kind. Drafts store it, too. */
export type AttachmentTab =
  | 'media'
  | 'video'
  | 'ridirer'
  | 'link'
  | 'task'
  | 'planner'
  | 'notes'
  | 'youtube'
  | 'vimeo'
  | 'powerbi'
  | 'dropbox'
  | 'googledrive'
  | 'onedrive';

/** Icon and label of a kind. Brand names such as "YouTube" need no translation, so they use `name`. */
export type KindTile = { readonly icon: string } & (
  { readonly nameKey: TextKey } | { readonly name: string }
);

export type AttachmentKind = KindTile & {
  /** Heading above the editor: a translated text, followed by a word that is the same in every language. */
  readonly heading: readonly [TextKey, string?];
  /** The app in which readers will find the attachment. The editor mentions it. */
  readonly app?: 'Media' | 'Ridirer' | 'Task';
  /** `more` puts the kind behind the "More" tile, `hidden` leaves it out of the choice. Absent: shown at once. */
  readonly place?: 'more' | 'hidden';
  readonly load: () => Promise<AttachmentType>;
};

/** All kinds of attachments, in the order in which they are offered. */
export const attachmentKinds: Readonly<Record<AttachmentTab, AttachmentKind>> = {
  media: {
    nameKey: 'INSIDE_PAGE.MESSAGES.IMAGE',
    icon: mdiImageOutline,
    heading: ['INSIDE_PAGE.MESSAGES.ATTACH_IMAGE'],
    app: 'Media',
    load: () => import('./uploads/attached-files').then((m) => m.AttachedFiles),
  },
  video: {
    name: 'Video',
    icon: mdiMovieOutline,
    heading: ['PHRASE.ATTACH_YOUR', 'video'],
    app: 'Media',
    load: () => import('./uploads/attached-video').then((m) => m.AttachedVideo),
  },
  ridirer: {
    nameKey: 'INSIDE_PAGE.MESSAGES.FILES',
    icon: mdiFileDocumentMultipleOutline,
    heading: ['INSIDE_PAGE.MESSAGES.ATTACH_FILE'],
    app: 'Ridirer',
    load: () => import('./uploads/attached-files').then((m) => m.AttachedFiles),
  },
  link: {
    name: 'Link',
    icon: mdiLinkVariant,
    heading: ['PHRASE.ATTACH_YOUR', 'link'],
    load: () => import('./web-link/web-link').then((m) => m.WebLink),
  },
  task: {
    nameKey: 'INSIDE_PAGE.MESSAGES.TASK',
    icon: mdiClipboardCheckOutline,
    heading: ['INSIDE_PAGE.MESSAGES.ATTACH_TASK'],
    app: 'Task',
    load: () => import('./plan/planned-task').then((m) => m.PlannedTask),
  },
  planner: {
    nameKey: 'INSIDE_PAGE.MESSAGES.EVENT',
    icon: mdiCalendarOutline,
    heading: ['INSIDE_PAGE.MESSAGES.ATTACH_EVENT'],
    load: () => import('./plan/planned-event').then((m) => m.PlannedEvent),
  },
  notes: {
    nameKey: 'INSIDE_PAGE.MESSAGES.NOTES',
    icon: mdiNoteTextOutline,
    heading: ['INSIDE_PAGE.MESSAGES.ATTACH_NOTES'],
    load: () => import('./note/note').then((m) => m.Note),
  },
  dropbox: {
    name: 'Dropbox',
    icon: mdiDropbox,
    heading: ['INSIDE_PAGE.MESSAGES.ATTACH_DROPBOX'],
    app: 'Ridirer',
    place: 'hidden',
    load: () => import('./clouds/drive-file').then((m) => m.DriveFile),
  },
  googledrive: {
    name: 'Google Drive',
    icon: mdiGoogleDrive,
    heading: ['INSIDE_PAGE.MESSAGES.ATTACH_GDRIVE'],
    app: 'Ridirer',
    place: 'hidden',
    load: () => import('./clouds/drive-file').then((m) => m.DriveFile),
  },
  onedrive: {
    name: 'OneDrive',
    icon: mdiMicrosoftOnedrive,
    heading: ['INSIDE_PAGE.MESSAGES.ATTACH_ONEDRIVE'],
    app: 'Ridirer',
    place: 'hidden',
    load: () => import('./clouds/drive-file').then((m) => m.DriveFile),
  },
  youtube: {
    name: 'YouTube',
    icon: mdiYoutube,
    heading: ['INSIDE_PAGE.MESSAGES.ATTACH_YOUTUBE'],
    app: 'Media',
    place: 'more',
    load: () => import('./video-address/video-address').then((m) => m.VideoAddress),
  },
  vimeo: {
    name: 'Vimeo',
    icon: mdiVimeo,
    heading: ['INSIDE_PAGE.MESSAGES.ATTACH_VIMEO'],
    app: 'Media',
    place: 'more',
    load: () => import('./video-address/video-address').then((m) => m.VideoAddress),
  },
  powerbi: {
    name: 'PowerBI',
    icon: mdiChartBoxOutline,
    heading: ['PHRASE.ATTACH_YOUR', 'PowerBI'],
    app: 'Ridirer',
    place: 'more',
    load: () => import('./report/report').then((m) => m.Report),
  },
};

/** The kinds that are offered at once or, with `more`, behind the "More" tile. */
export const kindsAt = (place?: 'more') =>
  Object.entries(attachmentKinds)
    .map(([type, kind]) => ({ ...kind, type: type as AttachmentTab }))
    .filter((kind) => kind.place === place);

/**
 * The attachment that opens when the user creates an item with an app's "+" button. Such items are sent with a message.
 */
export const tabOfApp: Record<NonNullable<CreateData['tab']>, AttachmentTab> = {
  blogging: 'notes',
  image: 'media',
  internal: 'ridirer',
  planner: 'planner',
  tasks: 'task',
};
