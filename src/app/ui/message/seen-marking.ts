import { DestroyRef, inject } from '@angular/core';

import type { Message } from '../../../contract/messages';
import { MessageSyncService } from '../../core/message-sync-service';
import { isBug } from '../../session/failure-styles';
import { MessageService } from '../../stores/message-service';

/** Milliseconds until messages that have just appeared can count as read. */
export const READING_TIME = 1000;

/** Debounce of scrolling, in milliseconds. */
const SCROLL_PAUSE = 80;

/** Tells the service which messages the user has seen. */
export class SeenMarking {
  private readonly destroyRef = inject(DestroyRef);
  private readonly messageService = inject(MessageService);
  private readonly messageSyncService = inject(MessageSyncService);
  private readonly sent = new Set<string>();
  private pending?: ReturnType<typeof setTimeout>;

  /** `passed` returns the messages that the user has scrolled to the end of. */
  constructor(private readonly passed: () => readonly Message[]) {
    this.destroyRef.onDestroy(() => clearTimeout(this.pending));
  }

  /** Checks for seen messages whenever the list is scrolled or appears, or the browser tab becomes visible. */
  watch(scroller: HTMLElement): void {
    const abortController = new AbortController();
    const look = () => this.look();
    scroller.addEventListener('scroll', look, { passive: true, signal: abortController.signal });
    document.addEventListener('visibilitychange', look, { signal: abortController.signal });
    const shown = new IntersectionObserver(look);
    shown.observe(scroller);
    this.destroyRef.onDestroy(() => {
      abortController.abort();
      shown.disconnect();
    });
  }

  /** Checks for seen messages after `pause` milliseconds. Another call in the meantime restarts the wait. */
  look(pause = SCROLL_PAUSE): void {
    clearTimeout(this.pending);
    this.pending = setTimeout(() => void this.mark(), pause);
  }

  private async mark(): Promise<void> {
    // Messages in a background tab are not read.
    const unseen = document.hidden ? [] : this.passed().filter(({ message_seen }) => !message_seen);
    const ids = unseen.map(({ id }) => id).filter((id) => !this.sent.has(id));
    if (ids.length === 0) {
      return;
    }
    ids.forEach((id) => this.sent.add(id));
    try {
      const seen = await this.messageService.markAsSeenArray(ids);
      this.messageSyncService.broadcast('messagesSeen', new Set(seen));
    } catch (failure) {
      // Ignore failed requests, since the next check sends the same messages again. Any other error is a bug and is
      // reported.
      if (isBug(failure)) {
        throw failure;
      }
    } finally {
      ids.forEach((id) => this.sent.delete(id));
    }
  }
}
