import type { Signal, Type } from '@angular/core';

import type { Extradata, NewMessage } from '../../stores/message-service';
import type { AttachmentTab } from './attachment-kinds';
import type { UploadList } from './uploads/upload-list';

/** The attachment of a message that is being written. Each kind has a class with an editor of its own. */
export interface Attachment {
  /** Component in which the user edits the attachment. It needs an input named `attachment`. */
  readonly editor: Type<unknown>;
  readonly extracontent: NewMessage['extracontent'];
  /** Uploads of the attachment; absent if its kind takes no files. Dropped and pasted files are added here. */
  readonly files?: UploadList;
  /** The current kind, if it can change: pictures are sent as documents once a document is among them. */
  readonly tab?: Signal<AttachmentTab>;
  /** Whether the attachment is ready to be sent: required fields are filled in, files are uploaded. */
  isComplete(): boolean;
  /** Whether there is nothing that a draft should store. */
  isEmpty(): boolean;
  extradata(): Extradata;
  /** Moves a task or an event to another start, with the default end for that start. */
  moveTo?(start: Date): void;
  /** Returns fields that expire soon, such as a signed URL. Called right before the message is sent. */
  latest?(extradata: Extradata): Promise<Partial<Extradata>>;
}

/**
 * Class of an attachment. `kept` is the content from a draft, `undefined` for a new attachment. The constructor may use
 * `inject`, even for services that only the composer provides.
 */
export type AttachmentType = new (kept: Extradata | undefined, tab: AttachmentTab) => Attachment;
