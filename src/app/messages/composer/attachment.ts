import type { Type } from '@angular/core';

import type { Extradata, NewMessage } from '../../stores/message-service';

/** What comes with a message, while it is being written: one class for each kind, with its editor. */
export interface Attachment {
  /** A view with the input `attachment`. */
  readonly editor: Type<unknown>;
  readonly extracontent: NewMessage['extracontent'];
  /** Whether the message can go with it as it is. */
  isComplete(): boolean;
  /** Nothing of it is worth keeping. */
  isEmpty(): boolean;
  extradata(): Extradata;
}

/** Begins a new one, or goes on with what a draft has kept of it. */
export type AttachmentType = new (kept?: Extradata) => Attachment;
