import { Injectable } from '@angular/core';

import type { AppEvent } from '../../contract/live';
import type { Message } from '../../contract/messages';
import { EventBus } from '../session/event-bus';

type Live<Type extends AppEvent['event_type']> = Extract<AppEvent, { event_type: Type }>;

interface Events {
  newMessage: Live<'new-message'>;
  newReply: Live<'reply-message'>;
  /** From now on everything is told. What happened before, or while the connection was broken, was not. */
  listening: { again: boolean };
  messageChanged: Pick<Message, 'id'> & Partial<Message>;
  messageDeleted: Pick<Message, 'id' | 'extratype'>;
  /** Ids: the service has noted that the user has seen them. */
  messagesSeen: ReadonlySet<string>;
}

/** Tells every view of messages what has happened to them, here and elsewhere. */
@Injectable({ providedIn: 'root' })
export class MessageSyncService extends EventBus<Events> {}
