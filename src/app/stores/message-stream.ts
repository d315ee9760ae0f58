import { computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Subject } from 'rxjs';

import type { Attachment } from '../../contract/attachments';
import type { Message } from '../../contract/messages';
import { ContentSynchronizer, withChange, without } from '../core/content-synchronizer';
import { Drawing } from '../core/drawing';
import { FailedChanges } from '../core/failed-changes';
import { Loading } from '../core/loading';
import { changesIn } from '../core/merge-changes';
import { MessageSyncService, Written } from '../core/message-sync-service';
import { isBug, unlessRefused } from '../session/failure-styles';
import {
  MESSAGES_PER_PAGE,
  MessageListQuery,
  MessageSearchSelection,
  MessageService,
} from './message-service';
import { readAgain } from './read-again';

/** Selects the messages of a stream: those of a box and the contexts below it, or of all boxes if `id` is empty. */
export interface MessageChoice {
  readonly id: number | '';
  /** If missing, messages of all authors are shown. */
  readonly author?: Pick<Message, 'author_id' | 'authoruid'>;
  /** The user's search. If missing, all messages are shown. */
  readonly selection?: MessageSearchSelection;
}

interface LoadedRows {
  /** Newest first. */
  readonly rows: readonly Message[];
  readonly hasOlder: boolean;
}

const NO_ROWS: LoadedRows = { rows: [], hasOlder: false };

/**
 * The loaded messages of a box and the contexts below it, or of all boxes. Changes that are made elsewhere on the page
 * are applied until the calling component is destroyed.
 */
export class MessageStream {
  private readonly contentSynchronizer = inject(ContentSynchronizer);
  private readonly drawing = inject(Drawing);
  private readonly messageService = inject(MessageService);
  private readonly messageSyncService = inject(MessageSyncService);
  private readonly held = signal(NO_ROWS);
  /** Undefined before `open` and after `clear`. */
  private readonly choice = signal<MessageChoice | undefined>(undefined);
  private hasNews = false;
  /** Counts the times after which others may have changed or deleted listed messages. */
  private missed = 0;
  /** Value of `missed` when the listed messages were last loaded. */
  private renewed = 0;
  /**
   * Id of the message that the user has just sent. The lists of the box needn't reload for it, since they already
   * contain its attachments.
   */
  private told?: string;

  /**
   * State of the request for the first page. Older and newer messages have requests of their own, which can fail and be
   * retried separately.
   */
  readonly loading = new Loading<true>();
  readonly older = new Loading<true>();
  readonly newer = new Loading<true>();
  private readonly renewing = new Loading<unknown>();
  /** Ids of the messages that were deleted or are no longer shared with the user. */
  private readonly gone = signal<ReadonlySet<string>>(new Set());

  readonly rows = computed(() => {
    const [{ rows }, gone] = [this.held(), this.gone()];
    return gone.size > 0 ? rows.filter(({ id }) => !gone.has(id) || this.isHeld(id)) : rows;
  });
  /** The user's search, if any. */
  readonly selection = computed(() => this.choice()?.selection);
  readonly hasOlder = computed(() => this.held().hasOlder);
  /** Whether there are no messages. `false` while loading and after a failure. */
  readonly isEmpty = computed(
    () => this.loading.answer() === true && !this.hasOlder() && this.rows().length === 0,
  );

  /** Emits the number of added messages whenever all newer messages have been loaded. */
  readonly caughtUp = new Subject<number>();

  constructor(
    /** Keeps a message that is gone, because the user is still writing in its card. */
    private readonly isHeld: (id: string) => boolean = () => false,
    /** Loads what the cards of a page need to have their full height. The page is shown after that. */
    private readonly prepare: (rows: readonly Message[]) => Promise<void> = async () => undefined,
  ) {
    inject(FailedChanges)
      .heard.pipe(takeUntilDestroyed())
      .subscribe(() => void this.renewing.ask((abortSignal) => this.renew(abortSignal)));
    this.messageSyncService
      .on('messageChanged')
      .pipe(takeUntilDestroyed())
      .subscribe(({ id, ...changes }) => this.change(new Set([id]), changes));
    this.messageSyncService
      .on('messagesSeen')
      .pipe(takeUntilDestroyed())
      .subscribe((ids) => this.change(ids, { message_seen: 1 }));
    this.messageSyncService
      .on('messageDeleted')
      .pipe(takeUntilDestroyed())
      .subscribe(({ id }) => this.replace((rows) => rows.filter((row) => row.id !== id)));
    this.contentSynchronizer
      .on('itemChanged')
      .pipe(takeUntilDestroyed())
      .subscribe((item) => this.changeItems((items) => withChange(items, item)));
    this.contentSynchronizer
      .on('itemDeleted')
      .pipe(takeUntilDestroyed())
      .subscribe((item) => this.changeItems((items) => without(items, item)));
    this.contentSynchronizer
      .on('itemsAdded')
      .pipe(takeUntilDestroyed())
      .subscribe(({ message }) => (this.told = message));
  }

  /** Loads the newest messages. Drops pending responses for the previous choice. */
  open(choice: MessageChoice): void {
    this.clear();
    this.choice.set(choice);
    void this.loading
      .ask((abortSignal) => this.askFirst(abortSignal))
      // Load newer messages if one was announced during the request, since the response may lack it.
      .then(() => (this.hasNews && this.loading.answer() ? this.catchUp() : undefined));
  }

  clear(): void {
    this.loading.clear();
    this.older.clear();
    this.newer.clear();
    this.renewing.clear();
    this.gone.set(new Set());
    this.hasNews = false;
    this.renewed = this.missed;
    this.choice.set(undefined);
    this.held.set(NO_ROWS);
  }

  /** Whether the stream is limited to one author or to a search, so that not every new message belongs to it. */
  isNarrowed(): boolean {
    const { author, selection } = this.choice() ?? {};
    return author !== undefined || selection !== undefined;
  }

  /**
   * Whether a new message could belong to this stream. If the notice about it lacks the author or the box, the missing
   * value counts as a match.
   */
  mayHold({ user_id, upper_contexts }: Written): boolean {
    const { id, author } = this.choice() ?? {};
    const isHere = !id || !upper_contexts || upper_contexts.includes(id);
    return isHere && (!author || !user_id || user_id === author.author_id);
  }

  /** Whether others may have changed or deleted listed messages, and these could not be loaded again yet. */
  isOutdated(): boolean {
    return this.missed > this.renewed;
  }

  /** Checks whether there are newer messages, without adding them to the stream. */
  async hasNewer(): Promise<boolean> {
    if (this.loading.underWay()) {
      // The first page is still loading. This makes `open` load the newer messages right after it.
      this.hasNews = true;
      return false;
    }
    const choice = this.choice();
    const last_id = this.rows()[0]?.id;
    try {
      const rows = await this.ask({ per_page: 1, ...(last_id && { last_id, reverse: true }) });
      if (choice !== this.choice()) {
        return false;
      }
      // If newer messages were added during the request, check again for messages after those.
      return last_id === this.rows()[0]?.id ? rows.length > 0 : await this.hasNewer();
    } catch (failure) {
      // Ignore a failed request, since this check runs in the background: the next new message triggers another one.
      // Any other error is a bug, so rethrow it to have it reported.
      if (isBug(failure)) {
        throw failure;
      }
      return false;
    }
  }

  async more(): Promise<void> {
    if (this.older.underWay() || this.loading.underWay()) {
      return;
    }
    const last_id = this.rows().at(-1)?.id;
    await this.older.ask(async (abortSignal) => {
      const rows = await this.ask({ per_page: MESSAGES_PER_PAGE, ...(last_id && { last_id }) });
      await this.prepare(rows);
      if (!abortSignal.aborted) {
        const known = new Set(this.rows().map(({ id }) => id));
        this.held.update((held) => ({
          rows: [...held.rows, ...rows.filter(({ id }) => !known.has(id))],
          hasOlder: Boolean(rows.at(-1)?.nextpage),
        }));
      }
      return true;
    });
  }

  /**
   * Loads all newer messages. If it is called again while they are loading, one more request follows. With `isOutdated`,
   * the listed ones are loaded again too, since others may have changed or deleted them.
   */
  async catchUp(isOutdated = false): Promise<void> {
    if (!this.choice()) {
      return;
    }
    this.missed += Number(isOutdated);
    if (this.loading.failure()) {
      await this.loading.retry();
      if (this.loading.answer()) {
        this.caughtUp.next(this.rows().length);
      }
      return;
    }
    this.hasNews = true;
    if (this.newer.underWay() || this.loading.underWay()) {
      return;
    }
    await this.newer.ask(async (abortSignal) => {
      let added = 0;
      while (this.hasNews && !abortSignal.aborted) {
        this.hasNews = false;
        const { missed } = this;
        added += await this.askNewer(abortSignal);
        this.renewed = abortSignal.aborted ? this.renewed : missed;
      }
      if (!abortSignal.aborted) {
        this.caughtUp.next(added);
      }
      return true;
    });
    if (this.hasNews && this.newer.failure()) {
      // `catchUp` was called again during the failed request, so try once more. A phone that wakes up calls it while
      // still offline, and again once it is online.
      await this.catchUp();
    }
  }

  /** Loads the listed messages again, and drops those that are gone. Returns newer ones without adding them. */
  private async renew(abortSignal: AbortSignal): Promise<Message[]> {
    const { rows } = this.held();
    const found =
      rows.length > 0 ? await readAgain(rows, (query) => this.ask(query), abortSignal) : undefined;
    const last = found && [...found.values()].at(-1);
    // Without any row, the answer doesn't tell whether the messages are gone.
    if (!last || abortSignal.aborted) {
      return [];
    }
    const oldest = last.nextpage ? Number(last.id) : 0;
    const missing = rows.filter(({ id }) => !found.has(id) && Number(id) > oldest);
    this.gone.set(new Set(missing.map(({ id }) => id)));
    const asked = new Map(rows.map((row) => [row.id, row]));
    this.replace((existing) =>
      existing
        .filter(({ id }) => !this.gone().has(id) || this.isHeld(id))
        // The answer may lack what has changed during the request.
        .map((row) => ({ ...(found.get(row.id) ?? row), ...changesIn(asked.get(row.id) ?? row, row) })),
    );
    // The viewer may show one of these messages, too.
    for (const { id, content } of this.rows()) {
      if (asked.has(id) && content !== asked.get(id)!.content) {
        this.messageSyncService.broadcast('messageChanged', { id, content });
      }
    }
    return [...found.values()].filter(({ id }) => Number(id) > Number(rows[0].id));
  }

  private change(ids: ReadonlySet<string>, changes: Partial<Message>): void {
    this.replace((rows) => rows.map((row) => (ids.has(row.id) ? { ...row, ...changes } : row)));
  }

  private changeItems(change: (items: Attachment[]) => Attachment[]): void {
    this.replace((rows) =>
      rows.map((row) => {
        const attachments = change(row.attachments);
        return attachments === row.attachments ? row : { ...row, attachments };
      }),
    );
  }

  private async askFirst(abortSignal: AbortSignal): Promise<true> {
    const rows = await this.ask({ per_page: MESSAGES_PER_PAGE });
    await this.prepare(rows);
    const take = () => {
      if (!abortSignal.aborted) {
        this.held.set({ rows, hasOlder: Boolean(rows.at(-1)?.nextpage) });
      }
    };
    if (this.selection()) {
      take();
    } else {
      // Add the messages only after the main content of the page, which is beside them, has been rendered.
      await this.drawing.inTurn(take);
    }
    return true;
  }

  private async askNewer(abortSignal: AbortSignal): Promise<number> {
    const [newest] = this.rows();
    if (!newest) {
      await this.askFirst(abortSignal);
      return this.rows().length;
    }
    // The service may refuse to list newer messages while there are none.
    const asked = () => unlessRefused(this.ask({ last_id: newest.id, reverse: true }));
    const rows = (await (this.isOutdated() ? this.renew(abortSignal) : asked())) ?? [];
    if (!abortSignal.aborted && rows.length > 0) {
      const fresh = new Set(rows.map(({ id }) => id));
      this.replace((existing) => [...rows, ...existing.filter(({ id }) => !fresh.has(id))]);
      this.tellItems(rows);
    }
    return rows.length;
  }

  /** Tells the lists of the box that other users have sent new attachments. */
  private tellItems(rows: readonly Message[]): void {
    const others = rows.filter(({ id }) => id !== this.told);
    for (const family of new Set(others.map(({ extratype }) => extratype))) {
      if (family) {
        this.contentSynchronizer.broadcast('itemsOutdated', family);
      }
    }
  }

  private ask(query: MessageListQuery): Promise<Message[]> {
    const { id, author, selection } = this.choice() ?? {};
    return this.messageService.get({
      id,
      ...(author && { author: author.authoruid }),
      ...(selection && { selection }),
      ...query,
    });
  }

  private replace(change: (rows: readonly Message[]) => readonly Message[]): void {
    this.held.update((held) => ({ ...held, rows: change(held.rows) }));
  }
}
