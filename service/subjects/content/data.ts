import type { ImageAttachment } from '../../../src/contract/attachments';
import { Rows } from '../../data/rows';
import { firstMessages } from '../messages/first-data/messages';
import type { StoredTask } from '../tasks/data';

/** What came with a message. Box, author and date are those of the message. */
export type StoredItem = ItemContent & {
  readonly id: number;
  readonly messageId: number;
  /** Absent as long as it is seen by those that the message went to. */
  readonly groupIds?: readonly number[];
};

interface AnyItem {
  readonly upload?: File;
  /** Not everything is given one when it is sent. */
  title?: string;
  description?: string;
}

/** `address` is where a picture or a film is shown from, here or elsewhere. */
export type ItemContent = AnyItem &
  (
    | { type: ImageAttachment['type']; title: string; address: string; link?: string }
    | { type: 'video-file'; title: string; address: string }
    /** `still` is the picture that stands for the film. Not every one has it. */
    | { type: 'youtube' | 'vimeo'; address: string; still: string }
    /** `preview` is an address that opens without a session, for viewers that lie elsewhere. '' for want of one. */
    | { type: 'internal'; filename: string; preview: string; source?: string }
    | { type: 'dropbox' | 'googledrive' | 'onedrive'; filename: string; link: string }
    | { type: 'weblink'; filename: string; link: string }
    | { type: 'power-bi'; title: string; reportId: string; link: string }
    | { type: 'blogging'; title: string; content: string }
    | { type: 'planner'; title: string; descr: string; start: string; end: string }
    | StoredTask
  );

/** Without an upload it belongs to the first data, and is drawn when somebody opens it. */
export interface StoredDocument {
  readonly id: number;
  readonly filename: string;
  /** What the first data calls it, whatever people call it later. */
  readonly source?: string;
  readonly upload?: File;
}

export const items = new Rows<StoredItem>(() => firstMessages().items);
