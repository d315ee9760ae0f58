import type { Signal, Type } from '@angular/core';

import type { Extradata, NewMessage } from '../../stores/message-service';
import type { AttachmentTab } from './attachment-kinds';
import type { UploadList } from './uploads/upload-list';

/** What comes with a message, while it is being written: one class for each kind, with its editor. */
export interface Attachment {
  /** A view with the input `attachment`. */
  readonly editor: Type<unknown>;
  readonly extracontent: NewMessage['extracontent'];
  /** Of those that bring some: they take what is dropped or pasted, and end with the attachment. */
  readonly files?: UploadList;
  /** What it has become: with a document among them, pictures travel as documents. */
  readonly tab?: Signal<AttachmentTab>;
  /** Whether the message can go with it as it is. */
  isComplete(): boolean;
  /** Nothing of it is worth keeping. */
  isEmpty(): boolean;
  extradata(): Extradata;
  /** Of those that have a time: begins then, and ends as proposed. */
  moveTo?(start: Date): void;
  /** What would be too old if it were told before the message goes out. */
  latest?(told: Extradata): Promise<Partial<Extradata>>;
}

/** Begins a new one, or goes on with what a draft has kept of it. It may inject what the composer provides. */
export type AttachmentType = new (kept: Extradata | undefined, tab: AttachmentTab) => Attachment;
