import { inject } from '@angular/core';
import { Observable, filter, fromEvent, map, merge, partition } from 'rxjs';

import { Auth } from '../session/auth';
import { sameId } from './ids';
import { MessageSyncService } from './message-sync-service';
import { NotificationSrv } from './notification-srv';

/** Notice that a message or reply was written. Its author and its box may be unknown. */
export interface Written {
  readonly user_id?: number | string | null;
  /** Ids of the message's box and of all boxes above it. Missing for replies and push notifications. */
  readonly upper_contexts?: readonly string[];
}

/**
 * Emits a notice for each new message or reply: those of this user, perhaps from another device (`own`), and those of
 * `others`.
 */
export function written(): { own: Observable<Written>; others: Observable<Written> } {
  const user = inject(Auth).user;
  const messageSyncService = inject(MessageSyncService);
  const notificationSrv = inject(NotificationSrv);
  const pushed = fromEvent<CustomEvent<Written | null>>(document, 'CUSTOM_PUSH_NOTIFICATION').pipe(
    // Skip push notifications while the live channel is connected. It reports the same messages, and also their boxes.
    filter(() => !notificationSrv.isConnected()),
    map(({ detail }) => detail ?? {}),
  );
  const [own, others] = partition(
    merge(messageSyncService.on('newMessage'), messageSyncService.on('newReply'), pushed),
    ({ user_id }: Written) => sameId(user_id ?? undefined, user()?.id),
  );
  return { own, others };
}
