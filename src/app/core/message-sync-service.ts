import { Injectable } from '@angular/core';

import type { AppEvent } from '../../contract/live';
import type { Message } from '../../contract/messages';
import { EventBus } from '../session/event-bus';

type Live<Type extends AppEvent['event_type']> = Extract<AppEvent, { event_type: Type }>;

interface Events {
  newMessage: Live<'new-message'>;
  newReply: Live<'reply-message'>;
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
