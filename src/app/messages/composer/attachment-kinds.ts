import { mdiLinkVariant } from '@mdi/js';

import type { CreateData } from '../../core/create-data';
import type { TextKey } from '../../startup/translations';
import type { AttachmentType } from './attachment';

/** The word of a kind, by which a draft remembers it too. */
export type AttachmentTab = 'media' | 'video' | 'ridirer' | 'link' | 'task' | 'planner' | 'notes';

interface AttachmentKind {
  /** The same word in every language. */
  readonly name: string;
  readonly icon: string;
  /** Above its editor. */
  readonly heading: readonly [TextKey, string];
  readonly load: () => Promise<AttachmentType>;
}

/** What can come with a message, in the order in which it is offered. What has no row here cannot come yet. */
export const attachmentKinds: Partial<Record<AttachmentTab, AttachmentKind>> = {
  link: {
    name: 'Link',
    icon: mdiLinkVariant,
    heading: ['PHRASE.ATTACH_YOUR', 'link'],
    load: () => import('./web-link/web-link').then((m) => m.WebLink),
  },
};

/** What an app creates, a message brings. */
export const tabOfApp: Record<NonNullable<CreateData['tab']>, AttachmentTab> = {
  blogging: 'notes',
  image: 'media',
  internal: 'ridirer',
  planner: 'planner',
  tasks: 'task',
};
