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
  /** The live channel has connected or, if `again` is true, reconnected. Earlier events may have been missed. */
  listening: { again: boolean };
  messageChanged: Pick<Message, 'id'> & Partial<Message>;
  messageDeleted: Pick<Message, 'id' | 'extratype'>;
  /** Ids of messages that the service has marked as seen by the user. */
  messagesSeen: ReadonlySet<string>;
}

/** Tells all views that show messages what this user and others have changed. */
@Injectable({ providedIn: 'root' })
export class MessageSyncService extends EventBus<Events> {}
