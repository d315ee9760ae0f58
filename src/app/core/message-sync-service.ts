import { Injectable } from '@angular/core';
import { filter, map, merge, of, switchMap, timer } from 'rxjs';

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

/** Milliseconds after a break when views request once more what they could not load again. */
const RETRIES = [15_000, 60_000, 300_000];

/** Tells all views that show messages what this user and others have changed. */
@Injectable({ providedIn: 'root' })
export class MessageSyncService extends EventBus<Events> {
  /**
   * Emits after each break, when views have to load again what others can change. With `isRetry`, only those whose last
   * request has failed.
   */
  readonly breaks = this.on('listening').pipe(
    filter(({ again }) => again),
    switchMap(() =>
      merge(
        of({ isRetry: false }),
        ...RETRIES.map((pause) => timer(pause).pipe(map(() => ({ isRetry: true })))),
      ),
    ),
  );
}
