import type { Signal, Type } from '@angular/core';

import type { Extradata, NewMessage } from '../../stores/message-service';
import type { AttachmentTab } from './attachment-kinds';

/** What comes with a message, while it is being written: one class for each kind, with its editor. */
export interface Attachment {
  /** A view with the input `attachment`. */
  readonly editor: Type<unknown>;
  readonly extracontent: NewMessage['extracontent'];
  /** What it has become: with a document among them, pictures travel as documents. */
  readonly tab?: Signal<AttachmentTab>;
  /** Whether the message can go with it as it is. */
  isComplete(): boolean;
  /** Nothing of it is worth keeping. */
  isEmpty(): boolean;
  extradata(): Extradata;
  /** What would be too old if it were told before the message goes out. */
  latest?(): Promise<Partial<Extradata>>;
  /** Of those that hold files: more were dropped or pasted. */
  add?(files: readonly File[]): void;
  /** It is left out, or its dialog is gone. */
  end?(): void;
}

/** Begins a new one, or goes on with what a draft has kept of it. It may inject what the composer provides. */
export type AttachmentType = new (kept: Extradata | undefined, tab: AttachmentTab) => Attachment;
