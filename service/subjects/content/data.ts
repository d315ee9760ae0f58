import type { ImageAttachment } from '../../../src/contract/attachments';
import type { NoteValues } from '../../../src/contract/notes';
import { Rows } from '../../data/rows';
import { firstMessages } from '../messages/first-data/messages';
import type { StoredTask } from '../tasks/data';

/** Something that came with a message, such as a picture or a task. Box, author and date are those of the message. */
export type StoredItem = ItemContent & {
  readonly id: number;
  readonly messageId: number;
  /** Groups that can see the item. Absent: the groups that the message went to. */
  readonly groupIds?: readonly number[];
};

interface AnyItem {
  readonly upload?: File;
  /** Title that a user has given the item. Some types can be sent without one. */
  title?: string;
  description?: string;
}

/** Content of an item, by type. `address` is the URL of a picture or film, from this service or elsewhere. */
export type ItemContent = AnyItem &
  (
    | { type: ImageAttachment['type']; title: string; address: string; link?: string }
    | { type: 'video-file'; title: string; address: string }
    /** `still` is the URL of a preview picture, or '' if there is none. */
    | { type: 'youtube' | 'vimeo'; address: string; still: string }
    /** `preview` is a URL for external viewers, which works without a session, or '' if there is none. */
    | { type: 'internal'; filename: string; preview: string; source?: string }
    | { type: 'dropbox' | 'googledrive' | 'onedrive'; filename: string; link: string }
    | { type: 'weblink'; filename: string; link: string }
    | { type: 'power-bi'; title: string; reportId: string; link: string }
    | ({ type: 'blogging' } & NoteValues)
    | { type: 'planner'; title: string; descr: string; start: string; end: string }
    | StoredTask
  );

/**
 * A document that users can open. Without `upload` it belongs to the seed data, and its file is created when it is
 * opened.
 */
export interface StoredDocument {
  readonly id: number;
  readonly filename: string;
  /** File name in the seed data. It identifies the content even after users have renamed the document. */
  readonly source?: string;
  readonly upload?: File;
}

export const items = new Rows<StoredItem>(() => firstMessages().items);
