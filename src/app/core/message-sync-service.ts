import { Injectable } from '@angular/core';

import type { AppEvent, Message } from '../../contract/records';
import { EventBus } from './event-bus';

type Live<Type extends AppEvent['event_type']> = Extract<AppEvent, { event_type: Type }>;

interface Events {
  newMessage: Live<'new-message'>;
  newReply: Live<'reply-message'>;
  /** What was told meanwhile is lost: whoever shows messages has to ask again. */
  reconnected: undefined;
  messageChanged: Pick<Message, 'id'> & Partial<Message>;
  messageDeleted: Pick<Message, 'id'>;
  /** The service has noted that the user has seen it. */
  messageSeen: Pick<Message, 'id'>;
}

/** Tells every view of messages what has happened to them, here and elsewhere. */
@Injectable({ providedIn: 'root' })
export class MessageSyncService extends EventBus<Events> {}
