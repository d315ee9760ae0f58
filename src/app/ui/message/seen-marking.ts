import { DestroyRef, inject } from '@angular/core';

import type { Message } from '../../../contract/messages';
import { MessageSyncService } from '../../core/message-sync-service';
import { isRefusal } from '../../session/failure-styles';
import { MessageService } from '../../stores/message-service';

/** What has just come is not read yet. */
export const FIRST_LOOK = 1000;

/** Scrolling has come to rest. */
const REST = 80;

/** Tells the service which messages the user has come past. */
export class SeenMarking {
  private readonly destroyRef = inject(DestroyRef);
  private readonly messageService = inject(MessageService);
  private readonly messageSyncService = inject(MessageSyncService);
  private readonly sent = new Set<string>();
  private pending?: ReturnType<typeof setTimeout>;

  /** `passed` hands back the messages whose end was on the screen. */
  constructor(private readonly passed: () => readonly Message[]) {
    this.destroyRef.onDestroy(() => clearTimeout(this.pending));
  }

  /** Looks whenever something else has come to stand before the reader's eyes. */
  watch(scroller: HTMLElement): void {
    const left = new AbortController();
    const look = () => this.look();
    scroller.addEventListener('scroll', look, { passive: true, signal: left.signal });
    document.addEventListener('visibilitychange', look, { signal: left.signal });
    const shown = new IntersectionObserver(look);
    shown.observe(scroller);
    this.destroyRef.onDestroy(() => {
      left.abort();
      shown.disconnect();
    });
  }

  /** Looks once, when nothing has moved any more for a while. */
  look(pause = REST): void {
    clearTimeout(this.pending);
    this.pending = setTimeout(() => void this.mark(), pause);
  }

  private async mark(): Promise<void> {
    // Nobody reads a page that lies behind another one.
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
      // Not worth a word: the next look sends them again.
      if (!isRefusal(failure)) {
        throw failure;
      }
    } finally {
      ids.forEach((id) => this.sent.delete(id));
    }
  }
}
