import { Injectable, inject, signal } from '@angular/core';
import { merge } from 'rxjs';

import type { Message, Reply } from '../../../contract/messages';
import { BoxScope } from '../../core/box-scope';
import { FailedChanges } from '../../core/failed-changes';
import { fullName } from '../../core/full-name';
import { isSame } from '../../core/merge-changes';
import { MessageSyncService } from '../../core/message-sync-service';
import { Auth } from '../../session/auth';
import { isBug, isRefused } from '../../session/failure-styles';
import { MessageService } from '../../stores/message-service';
import { MessageDrafts } from './message-drafts';

/** A reply of the user that the service has accepted, but not listed yet. */
interface SentReply {
  readonly reply: Reply;
  /** Number of the user's replies with this text, including this one. It is loaded if the list has as many. */
  readonly count: number;
  /** Value of `news` when it was accepted. Whoever requests the replies from then on gets this one as well. */
  readonly since: number;
}

class Thread {
  /** In the order in which the service sends them. */
  readonly replies = signal<readonly Reply[]>([]);
  /**
   * Replies that others have deleted, by their place in the list. They stay visible there as long as the user is editing
   * them.
   */
  readonly gone = signal<ReadonlyMap<number, Reply>>(new Map());
  /** The user's own new replies, until they are loaded. The newest is first, as in the list of the service. */
  readonly sent = signal<readonly SentReply[]>([]);
  /** Counts the events after which there may be new replies. */
  readonly news = signal(0);
  /** Value of `news` when the replies were last requested. If `news` has changed since, they are outdated. */
  known = -1;
  /** The running request. */
  asked?: Promise<void>;
  /** Set if the response got lost, and no earlier one has told whether there are replies. */
  readonly failure = signal<'failed' | 'retrying' | undefined>(undefined);
  /** Counts how often the user has asked for the replies again. */
  readonly retries = signal(0);
}

/** Height in pixels of the smallest card, without replies. */
const SMALLEST_CARD = 180;

/** Milliseconds that messages wait for their replies before they are shown without them. */
const LONGEST_WAIT = 500;

/** Counts the replies that have the same author and the same text. */
const countLike = ({ author_id, content }: Reply, replies: readonly Reply[]): number =>
  replies.filter((other) => other.author_id === author_id && isSame(other.content, content)).length;

/** Replies to each message, shared by all cards of that message. */
@Injectable({ providedIn: 'root' })
export class ReplySynchronizer {
  private readonly messageDrafts = inject(MessageDrafts);
  private readonly messageService = inject(MessageService);
  private readonly user = inject(Auth).user;
  /**
   * Replies by the id of their message. All are dropped when another box opens. Cards that are still visible then load
   * their replies again.
   */
  private readonly threads = signal(new Map<string, Thread>());

  constructor() {
    const messageSyncService = inject(MessageSyncService);
    messageSyncService.on('newReply').subscribe(({ message_id }) => this.tell(message_id));
    merge(messageSyncService.breaks, inject(FailedChanges).heard).subscribe((event) => {
      const isRetry = Boolean(event?.isRetry);
      this.threads().forEach(({ known, news }, id) => (isRetry && known === news()) || this.tell(id));
    });
    messageSyncService.on('messageDeleted').subscribe(({ id }) => this.threads().delete(id));
    inject(BoxScope).join(() => this.threads.set(new Map()));
  }

  /** Returns the replies in the order of the service. Empty until they are loaded. */
  getReplies(messageId: string): readonly Reply[] {
    const { replies, gone } = this.thread(messageId);
    const edited = [...gone()].filter(([, { id }]) => this.messageDrafts.isOpen(id));
    return edited.reduce(
      (shown, [place, reply]) => [...shown.slice(0, place), reply, ...shown.slice(place)],
      replies(),
    );
  }

  /** Returns the user's new replies that aren't among the loaded ones yet. They have neither an id nor a date. */
  getSent(messageId: string): readonly Reply[] {
    return this.thread(messageId)
      .sent()
      .map(({ reply }) => reply);
  }

  /**
   * Sends a reply. `getSent` returns it until all replies are loaded again. `request` resolves to the reply if it turns out
   * that an earlier attempt has created it.
   */
  async send(messageId: string, content: string, request: () => Promise<Reply | undefined>): Promise<void> {
    const { id: author_id, uid: authoruid, image: authorimage, ...names } = this.user()!;
    const author = { author: fullName(names), author_id, authoruid, authorimage };
    const reply = { id: '', replyto: messageId, content, date: '', ...author };
    const count = 1 + countLike(reply, [...this.thread(messageId).replies(), ...this.getSent(messageId)]);
    const earlier = await request();
    // The live connection reports the reply as well, but may be interrupted.
    this.tell(messageId);
    const { replies, sent, news } = this.thread(messageId);
    if (countLike(reply, replies()) < count && !replies().some(({ id }) => id === earlier?.id)) {
      sent.update((all) => [{ reply, count, since: news() }, ...all]);
    }
  }

  /** Returns a number that changes whenever the replies are outdated. Views that show them then have to call `load`. */
  news(messageId: string): number {
    return this.thread(messageId).news();
  }

  /** Marks the replies as outdated, for example because a new one was written. */
  tell(messageId: string): void {
    this.threads()
      .get(messageId)
      ?.news.update((news) => news + 1);
  }

  /** Whether the replies were loaded before, even if there are newer ones now. */
  isKnown(messageId: string): boolean {
    return this.thread(messageId).known >= 0;
  }

  /** Whether nobody can tell if there are replies. Then the card offers to ask again. */
  failure(messageId: string): 'failed' | 'retrying' | undefined {
    return this.thread(messageId).failure();
  }

  /** Changes when the user asks for the replies again. Views that show them then have to call `load`. */
  retries(messageId: string): number {
    return this.thread(messageId).retries();
  }

  /** Asks again for all replies that could not be loaded. */
  retry(): void {
    this.threads().forEach(({ failure, retries }) => {
      if (failure() === 'failed') {
        failure.set('retrying');
        retries.update((before) => before + 1);
      }
    });
  }

  /**
   * Loads the replies to the first of some messages that are about to be shown, as many as fit into the window. Cards
   * that grew later would move what the user is reading.
   */
  async loadAhead(messages: readonly Pick<Message, 'id'>[]): Promise<void> {
    const visible = messages.slice(0, Math.ceil(innerHeight / SMALLEST_CARD));
    const limit = new Promise((resolve) => setTimeout(resolve, LONGEST_WAIT));
    await Promise.race([Promise.all(visible.map(({ id }) => this.load(id))), limit]);
  }

  /** Loads the replies, unless they are up to date. After a failure, the next card of the message tries again. */
  load(messageId: string): Promise<void> {
    const thread = this.thread(messageId);
    thread.asked ??= this.ask(messageId, thread).finally(() => (thread.asked = undefined));
    return thread.asked;
  }

  private async ask(messageId: string, thread: Thread): Promise<void> {
    try {
      // However many replies are written during a request, a single further request gets them all.
      while (thread.known !== thread.news()) {
        const news = thread.news();
        const latest = await this.messageService.getReplies(messageId);
        const ids = new Set(latest.map(({ id }) => id));
        thread.gone.set(
          new Map([...this.getReplies(messageId).entries()].filter(([, { id }]) => !ids.has(id))),
        );
        thread.replies.set(latest);
        thread.sent.update((sent) =>
          sent.filter(({ reply, count, since }) => since > news && countLike(reply, latest) < count),
        );
        thread.known = news;
      }
      thread.failure.set(undefined);
    } catch (failure) {
      thread.failure.set(thread.known < 0 && !isRefused(failure) ? 'failed' : undefined);
      if (isBug(failure)) {
        throw failure;
      }
    }
  }

  changeReply({ id, replyto }: Reply, content: string): void {
    this.change(replyto, (replies) =>
      replies.map((reply) => (reply.id === id ? { ...reply, content } : reply)),
    );
  }

  deleteReply({ id, replyto }: Reply): void {
    this.change(replyto, (replies) => replies.filter((reply) => reply.id !== id));
  }

  private change(messageId: string, change: (replies: readonly Reply[]) => Reply[]): void {
    const thread = this.thread(messageId);
    thread.replies.update(change);
    if (thread.asked) {
      // The running request may return the reply as it was before it was edited or deleted. Load the replies again
      // afterwards.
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
