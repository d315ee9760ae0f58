import { inject } from '@angular/core';
import { Observable, filter, fromEvent, map, merge, partition } from 'rxjs';

import { Auth } from '../session/auth';
import { sameId } from './ids';
import { MessageSyncService } from './message-sync-service';
import { NotificationSrv } from './notification-srv';

/** Somebody has written, and perhaps nobody knows who or where. */
export interface Written {
  readonly user_id?: number | string | null;
  /** The box of a message, and all above it. Of replies and pushes nobody tells. */
  readonly upper_contexts?: readonly string[];
}

/** What is written from now on, as the page is told of it: by the user, perhaps elsewhere, and by others. */
export function written(): { own: Observable<Written>; others: Observable<Written> } {
  const user = inject(Auth).user;
  const messageSyncService = inject(MessageSyncService);
  const notificationSrv = inject(NotificationSrv);
  const pushed = fromEvent<CustomEvent<Written | null>>(document, 'CUSTOM_PUSH_NOTIFICATION').pipe(
    // The live channel tells more of the same: where it was written.
    filter(() => !notificationSrv.isConnected()),
    map(({ detail }) => detail ?? {}),
  );
  const [own, others] = partition(
    merge(messageSyncService.on('newMessage'), messageSyncService.on('newReply'), pushed),
    ({ user_id }: Written) => sameId(user_id ?? undefined, user()?.id),
  );
  return { own, others };
}
