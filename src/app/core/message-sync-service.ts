import { Injectable } from '@angular/core';

import type { Message } from '../../contract/messages';
import { EventBus } from '../session/event-bus';

/** Notice that a message or reply was written. Its author and its box may be unknown. */
export interface Written {
  readonly user_id?: number;
  /** Ids of the message's box and of all boxes above it. Missing for replies and push notifications. */
  readonly upper_contexts?: readonly number[];
}

interface Events {
  newMessage: Written;
  /** `message_id` is the id of the message that was answered. */
  newReply: Written & { readonly message_id: string };
  /**
   * The live channel has connected, so earlier events may have been missed. `again` is true after a lost connection, and
   * when the user returns after a while: whatever others can change has to be loaded again.
   */
  listening: { again: boolean };
  messageChanged: Pick<Message, 'id'> & Partial<Message>;
  messageDeleted: Pick<Message, 'id' | 'extratype'>;
  /** Ids of messages that the service has marked as seen by the user. */
  messagesSeen: ReadonlySet<string>;
}

/** Tells all views that show messages what this user and others have changed. */
@Injectable({ providedIn: 'root' })
export class MessageSyncService extends EventBus<Events> {}
