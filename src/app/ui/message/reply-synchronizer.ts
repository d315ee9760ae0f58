import { Injectable, inject, signal } from '@angular/core';

import type { Reply } from '../../../contract/messages';
import { BoxScope } from '../../core/box-scope';
import { sameId } from '../../core/ids';
import { MessageSyncService } from '../../core/message-sync-service';
import { isRefusal } from '../../session/failure-styles';
import { MessageService } from '../../stores/message-service';

class Thread {
  /** Newest first. */
  readonly replies = signal<readonly Reply[]>([]);
  /** Grows whenever others may have been written. */
  readonly news = signal(0);
  /** The news that the replies already tell. */
  known = -1;
  isAsked = false;
}

/** The replies to each message, which every card of that message shares. */
@Injectable({ providedIn: 'root' })
export class ReplySynchronizer {
  private readonly messageService = inject(MessageService);
  /** A new map makes cards ask again that have outlived the former one. */
  private readonly threads = signal(new Map<string, Thread>());

  constructor() {
    const messageSyncService = inject(MessageSyncService);
    messageSyncService.on('newReply').subscribe(({ message_id }) => this.tell(message_id));
    messageSyncService.on('listening').subscribe(({ again }) => {
      if (again) {
        this.threads().forEach((_, id) => this.tell(id));
      }
    });
    messageSyncService.on('messageDeleted').subscribe(({ id }) => this.threads().delete(id));
    inject(BoxScope).join(() => this.threads.set(new Map()));
  }

  /** Newest first. None until they were loaded. */
  getReplies(messageId: string): readonly Reply[] {
    return this.thread(messageId).replies();
  }

  /** Changes whenever whoever shows the replies has to `load` them. */
  news(messageId: string): number {
    return this.thread(messageId).news();
  }

  /** A reply has been written. */
  tell(messageId: string): void {
    this.threads()
      .get(messageId)
      ?.news.update((news) => news + 1);
  }

  /** Asks for them, unless they are known. When they don't come, the next card of the message asks again. */
  async load(messageId: string): Promise<void> {
    const thread = this.thread(messageId);
    if (thread.isAsked) {
      return;
    }
    thread.isAsked = true;
    try {
      // However much is written while the answer is on its way: one further question tells it all.
      while (thread.known !== thread.news()) {
        const news = thread.news();
        thread.replies.set(await this.messageService.getReplies(messageId));
        thread.known = news;
      }
    } catch (failure) {
      if (!isRefusal(failure)) {
        throw failure;
      }
    } finally {
      thread.isAsked = false;
    }
  }

  changeReply({ id, replyto }: Reply, content: string): void {
    this.change(replyto, (replies) =>
      replies.map((reply) => (sameId(reply.id, id) ? { ...reply, content } : reply)),
    );
  }

  deleteReply({ id, replyto }: Reply): void {
    this.change(replyto, (replies) => replies.filter((reply) => !sameId(reply.id, id)));
  }

  private change(messageId: string, change: (replies: readonly Reply[]) => Reply[]): void {
    const thread = this.thread(messageId);
    thread.replies.update(change);
    if (thread.isAsked) {
      // The answer on its way may still tell what was before.
      this.tell(messageId);
    }
  }

  private thread(messageId: string): Thread {
    const threads = this.threads();
    const thread = threads.get(messageId) ?? new Thread();
    threads.set(messageId, thread);
    return thread;
  }
}
