import { inject } from '@angular/core';
import { Observable, filter, fromEvent, merge } from 'rxjs';

import { MessageSyncService } from './message-sync-service';

/** Emits when lost requests can be looked up again: the page is back on the screen, or the connection has returned. */
export const comebacks = (): Observable<unknown> =>
  merge(
    fromEvent(document, 'visibilitychange').pipe(filter(() => !document.hidden)),
    fromEvent(window, 'online'),
    inject(MessageSyncService).breaks,
  );
