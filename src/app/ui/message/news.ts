import { DestroyRef, Signal, computed, effect, inject, signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, fromEvent, merge } from 'rxjs';

import { Broadcaster } from '../../core/broadcaster';
import { MessageSyncService } from '../../core/message-sync-service';
import type { TextKey } from '../../startup/translations';
import type { MessageStream } from '../../stores/message-stream';
import type { VnMessageRows } from './vn-message-rows';
import { writtenInto } from './written-into';

/** Milliseconds for which the banner says that the list is up to date. The `fade` animation takes as long. */
const FADE_TIME = 2000;

/**
 * Handles messages that are written while a list is open. The user's own appear immediately. Those of others are
 * offered in a banner, so that nothing moves while the user reads.
 */
export class News {
  private readonly broadcaster = inject(Broadcaster);
  /** Whether the service has new messages that are not loaded yet. */
  private readonly isWaiting = signal(false);
  /** Whether loaded messages are still unseen, because the user has scrolled down or the list is hidden. */
  private readonly isUnseen = signal(false);
  private readonly isWanted = signal(false);
  private readonly isTold = signal(false);
  private fading?: ReturnType<typeof setTimeout>;

  /** Whether new messages are visible as soon as they are loaded. */
  private readonly isTopInSight = computed(() => {
    const rows = this.rows();
    return !rows || (rows.isAtTop() && !rows.isHidden());
  });

  /** Translation key of the text in the banner. `undefined` if there is no banner. */
  readonly banner = computed((): TextKey | undefined => {
    if (this.isWaiting() && this.stream.newer.underWay()) {
      return 'PHRASE.LABEL_1068';
    }
    if (this.isWaiting() || this.isUnseen() || (this.isWanted() && this.stream.newer.failure())) {
      return 'INSIDE_PAGE.MESSAGES.NEW_MESSAGE_MSG';
    }
    return this.isTold() ? 'PHRASE.LABEL_1069' : undefined;
  });

  /** Whether the banner says that the list is up to date, and fades out. */
  readonly isOver = computed(() => this.banner() === 'PHRASE.LABEL_1069');

  constructor(
    private readonly stream: MessageStream,
    /** `undefined` while the list is empty. */
    private readonly rows: Signal<VnMessageRows | undefined>,
    /** Ends the search, so that all messages are shown. */
    private readonly widen: () => void,
  ) {
    const { own, others } = writtenInto(stream);
    own
      .pipe(takeUntilDestroyed())
      // End a search, since the user's own message may not match it and would seem lost.
      .subscribe(() => (stream.selection() ? this.widen() : this.fetch()));
    others.pipe(takeUntilDestroyed()).subscribe(() => this.offer());
    const messageSyncService = inject(MessageSyncService);
    messageSyncService.breaks
      .pipe(
        filter(({ isRetry }) => !isRetry || stream.isOutdated()),
        takeUntilDestroyed(),
      )
      .subscribe(() => void stream.catchUp(true));
    merge(
      messageSyncService.on('listening').pipe(filter(({ again }) => !again)),
      fromEvent(document, 'CUSTOM_PUSH_NOTIFICATION_RESUME'),
    )
      .pipe(takeUntilDestroyed())
      .subscribe(() => void stream.catchUp());
    this.broadcaster
      .on('NEW_MESSAGE_UPDATE')
      .pipe(takeUntilDestroyed())
      .subscribe(() => {
        this.isWanted.set(true);
        void stream.catchUp();
      });
    stream.caughtUp.pipe(takeUntilDestroyed()).subscribe((added) => this.settle(added));
    effect(() => {
      if (this.isUnseen() && this.isTopInSight()) {
        this.isUnseen.set(false);
        this.mark(untracked(this.isWaiting));
      }
    });
    inject(DestroyRef).onDestroy(() => this.clear());
  }

  /** Scrolls to the top and loads the new messages. */
  fetch(): void {
    this.isWanted.set(true);
    this.rows()?.scrollToTop();
    void this.stream.catchUp();
  }

  clear(): void {
    clearTimeout(this.fading);
    this.isWaiting.set(false);
    this.isUnseen.set(false);
    this.isWanted.set(false);
    this.isTold.set(false);
  }

  private offer(): void {
    this.isWaiting.set(true);
    if (this.stream.newer.underWay()) {
      void this.stream.catchUp();
    }
  }

  private settle(added: number): void {
    const [wasWaiting, wasWanted] = [this.isWaiting(), this.isWanted()];
    const isUnseen = (added > 0 || this.isUnseen()) && !this.isTopInSight();
    this.clear();
    this.isUnseen.set(isUnseen);
    if (wasWaiting && !isUnseen) {
      this.isTold.set(true);
      this.fading = setTimeout(() => this.isTold.set(false), FADE_TIME);
    }
    // A check that finds nothing, as after each connection, doesn't concern the mark: it may stand for a new reply.
    if (added > 0 || wasWaiting || wasWanted) {
      this.mark(isUnseen && !wasWanted);
    }
  }

  /**
   * Shows or hides the mark for new messages in the top bar. A list that is limited to an author or a search doesn't
   * change the mark, since it may lack some of the new messages.
   */
  private mark(isNew: boolean): void {
    if (!this.stream.isNarrowed()) {
      this.broadcaster.broadcast('NEW_MESSAGE_NOTIFICATION', isNew);
    }
  }
}
