import { DestroyRef, Signal, computed, effect, inject, signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Subject, auditTime, filter, fromEvent, map, merge, switchMap, tap } from 'rxjs';

import { Broadcaster } from '../../core/broadcaster';
import { sameId } from '../../core/ids';
import { MessageSyncService } from '../../core/message-sync-service';
import { NotificationSrv } from '../../core/notification-srv';
import { Auth } from '../../session/auth';
import type { TextKey } from '../../startup/translations';
import type { MessageStream, Written } from '../../stores/message-stream';
import type { VnMessageRows } from './vn-message-rows';

/** How long it is told that everything has come. */
const FADE = 2000;
/** However much is written at once, what was searched for is looked after only now and then. */
const PAUSE = 300;

/**
 * What is written while a list of messages is open. One's own messages come at once; those of others are
 * offered, so that nothing moves while somebody reads.
 */
export class News {
  private readonly broadcaster = inject(Broadcaster);
  private readonly user = inject(Auth).user;
  private readonly isWaiting = signal(false);
  private readonly isWanted = signal(false);
  private readonly isTold = signal(false);
  /** Only the service knows whether what was written is what was searched for. */
  private readonly doubtful = new Subject<void>();
  /** It has come by itself, into a list that nobody looks at. */
  private readonly isUnseen = signal(false);
  private fading?: ReturnType<typeof setTimeout>;

  /** The key of what the banner says, while there is one. */
  readonly banner = computed((): TextKey | undefined => {
    if (this.isWaiting() && this.stream.newer.underWay()) {
      return 'PHRASE.LABEL_1068';
    }
    if (this.isWaiting() || (this.isWanted() && this.stream.newer.failure())) {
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
    const messageSyncService = inject(MessageSyncService);
    const notificationSrv = inject(NotificationSrv);
    const pushed = fromEvent<CustomEvent<Written | null>>(document, 'CUSTOM_PUSH_NOTIFICATION');
    merge(
      messageSyncService.on('newMessage'),
      messageSyncService.on('newReply'),
      // The live channel tells more of the same: where it was written.
      pushed.pipe(
        filter(() => !notificationSrv.isConnected()),
        map(({ detail }) => detail ?? {}),
      ),
    )
      .pipe(takeUntilDestroyed())
      .subscribe((written) => this.hear(written));
    merge(
      messageSyncService.on('listening'),
      this.broadcaster.on('NEW_MESSAGE_UPDATE').pipe(tap(() => this.isWanted.set(true))),
      fromEvent(document, 'CUSTOM_PUSH_NOTIFICATION_RESUME'),
    )
      .pipe(takeUntilDestroyed())
      .subscribe(() => void stream.catchUp());
    // There the top bar shows the last messages itself; what was searched for need not hold them.
    this.broadcaster
      .on('NEW_MESSAGE_UPDATE')
      .pipe(
        filter(() => stream.selection() !== undefined),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.broadcaster.broadcast('NEW_MESSAGE_NOTIFICATION', false));
    this.doubtful
      .pipe(
        auditTime(PAUSE),
        filter(() => !this.isWaiting()),
        switchMap(() => stream.hasNewer()),
        takeUntilDestroyed(),
      )
      .subscribe((isThere) => isThere && this.isWaiting.set(true));
    stream.caughtUp.pipe(takeUntilDestroyed()).subscribe((added) => this.settle(added));
    effect(() => {
      if (this.isUnseen() && !this.rows()?.isHidden()) {
        this.isUnseen.set(false);
        this.broadcaster.broadcast('NEW_MESSAGE_NOTIFICATION', untracked(this.isWaiting));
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
    this.isWanted.set(false);
    this.isTold.set(false);
    this.isUnseen.set(false);
  }

  private hear(written: Written): void {
    const isListed = this.stream.mayHold(written);
    if (sameId(written.user_id ?? undefined, this.user()?.id)) {
      // One's own replies show themselves.
      if (written.upper_contexts && isListed) {
        this.showOwn();
      }
      return;
    }
    this.broadcaster.broadcast('NEW_MESSAGE_NOTIFICATION', true);
    if (isListed && this.stream.selection()) {
      this.doubtful.next();
    } else if (isListed) {
      this.isWaiting.set(true);
      if (this.stream.newer.underWay()) {
        void this.stream.catchUp();
      }
    }
  }

  /** Among what was searched for it might be missing, and seem lost. */
  private showOwn(): void {
    if (this.stream.selection()) {
      this.widen();
    } else {
      this.fetch();
    }
  }

  private settle(added: number): void {
    const wasWaiting = this.isWaiting();
    const isHidden = !this.isWanted() && this.rows()?.isHidden() === true;
    const isUnseen = isHidden && (added > 0 || this.isUnseen());
    this.clear();
    this.isUnseen.set(isUnseen);
    if (added > 0 && this.rows()?.isAtTop() === false) {
      // It stands above what is being read: the way there is still to be offered.
      this.isWaiting.set(true);
    } else if (wasWaiting) {
      this.isTold.set(true);
      this.fading = setTimeout(() => this.isTold.set(false), FADE);
    }
    // What others have written may still wait elsewhere.
    if (!this.stream.isNarrowed()) {
      this.broadcaster.broadcast('NEW_MESSAGE_NOTIFICATION', this.isWaiting() || isUnseen);
    }
  }
}
