import { DestroyRef, Signal, computed, effect, inject, signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent, merge } from 'rxjs';

import { Broadcaster } from '../../core/broadcaster';
import { MessageSyncService } from '../../core/message-sync-service';
import type { TextKey } from '../../startup/translations';
import type { MessageStream } from '../../stores/message-stream';
import type { VnMessageRows } from './vn-message-rows';
import { writtenInto } from './written-into';

/** How long it is told that everything has come. */
const FADE = 2000;

/**
 * What is written while a list of messages is open. One's own messages come at once; those of others are
 * offered, so that nothing moves while somebody reads.
 */
export class News {
  private readonly broadcaster = inject(Broadcaster);
  /** It is still to be fetched. */
  private readonly isWaiting = signal(false);
  /** It has come, but stands above what is being read, or in a list that nobody looks at. */
  private readonly isUnseen = signal(false);
  private readonly isWanted = signal(false);
  private readonly isTold = signal(false);
  private fading?: ReturnType<typeof setTimeout>;

  /** What comes now is seen. */
  private readonly isTopInSight = computed(() => {
    const rows = this.rows();
    return !rows || (rows.isAtTop() && !rows.isHidden());
  });

  /** The key of what the banner says, while there is one. */
  readonly banner = computed((): TextKey | undefined => {
    if (this.isWaiting() && this.stream.newer.underWay()) {
      return 'PHRASE.LABEL_1068';
    }
    if (this.isWaiting() || this.isUnseen() || (this.isWanted() && this.stream.newer.failure())) {
      return 'INSIDE_PAGE.MESSAGES.NEW_MESSAGE_MSG';
    }
    return this.isTold() ? 'PHRASE.LABEL_1069' : undefined;
  });

  /** Everything has come: the banner takes its leave. */
  readonly isOver = computed(() => this.banner() === 'PHRASE.LABEL_1069');

  constructor(
    private readonly stream: MessageStream,
    /** None while there is nothing to show. */
    private readonly rows: Signal<VnMessageRows | undefined>,
    /** Ends the search. */
    private readonly widen: () => void,
  ) {
    const { own, others } = writtenInto(stream);
    own
      .pipe(takeUntilDestroyed())
      // Among what was searched for it might be missing, and seem lost.
      .subscribe(() => (stream.selection() ? this.widen() : this.fetch()));
    others.pipe(takeUntilDestroyed()).subscribe(() => this.offer());
    merge(inject(MessageSyncService).on('listening'), fromEvent(document, 'CUSTOM_PUSH_NOTIFICATION_RESUME'))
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

  /** Shows it, and first the place where it will stand. */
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
      this.fading = setTimeout(() => this.isTold.set(false), FADE);
    }
    this.mark(isUnseen && !wasWanted);
  }

  /** In the top bar. Where only a part is shown, others may have written more. */
  private mark(isNew: boolean): void {
    if (!this.stream.isNarrowed()) {
      this.broadcaster.broadcast('NEW_MESSAGE_NOTIFICATION', isNew);
    }
  }
}
