import { inject } from '@angular/core';
import { Observable, filter, fromEvent, map, merge, partition } from 'rxjs';

import { Auth } from '../session/auth';
import { inUsualForm } from '../session/usual-form';
import { MessageSyncService, Written } from './message-sync-service';
import { NotificationSrv } from './notification-srv';

/**
 * Emits a notice for each new message or reply: those of this user, perhaps from another device (`own`), and those of
 * `others`.
 */
export function written(): { own: Observable<Written>; others: Observable<Written> } {
  const user = inject(Auth).user;
  const messageSyncService = inject(MessageSyncService);
  const notificationSrv = inject(NotificationSrv);
  const pushed = fromEvent<CustomEvent>(document, 'CUSTOM_PUSH_NOTIFICATION').pipe(
    // Skip push notifications while the live channel is connected. It reports the same messages, and also their boxes.
    filter(() => !notificationSrv.isConnected()),
    map(({ detail }): Written => Object(inUsualForm(detail))),
  );
  const [own, others] = partition(
    merge(messageSyncService.on('newMessage'), messageSyncService.on('newReply'), pushed),
    ({ user_id }: Written) => user_id !== undefined && user_id === user()?.id,
  );
  return { own, others };
}
