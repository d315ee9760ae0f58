import { computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Subject } from 'rxjs';

import type { Attachment } from '../../contract/attachments';
import type { Message } from '../../contract/messages';
import { ContentSynchronizer, withChange, without } from '../core/content-synchronizer';
import { Drawing } from '../core/drawing';
import { sameId } from '../core/ids';
import { Loading } from '../core/loading';
import { MessageSyncService } from '../core/message-sync-service';
import type { Written } from '../core/written';
import { isRefusal } from '../session/failure-styles';
import {
  MESSAGES_PER_PAGE,
  MessageListQuery,
  MessageSearchSelection,
  MessageService,
} from './message-service';

/** Which messages a stream is made of: those of a box and of all below it, without one of every box. */
export interface MessageChoice {
  readonly id: number | '';
  /** Absent: of everybody. */
  readonly author?: Pick<Message, 'author_id' | 'authoruid'>;
  /** Absent: all of them. */
  readonly selection?: MessageSearchSelection;
}

interface Held {
  /** Newest first. */
  readonly rows: readonly Message[];
  readonly hasOlder: boolean;
}

const nothing: Held = { rows: [], hasOlder: false };

/**
 * The messages of a box and of all below it, as far down as they were asked for. It belongs to the view
 * that makes it. Messages that are edited or deleted anywhere change here too, and so does what came with them.
 */
export class MessageStream {
  private readonly contentSynchronizer = inject(ContentSynchronizer);
  private readonly drawing = inject(Drawing);
  private readonly messageService = inject(MessageService);
  private readonly held = signal(nothing);
  /** None while no box is open: then there is nothing to ask for. */
  private readonly choice = signal<MessageChoice | undefined>(undefined);
  private hasNews = false;
  /** The message whose items stand in their lists already. */
  private told?: string;

  /** The first page, older ones, newer ones: each comes, fails and is asked for again by itself. */
  readonly loading = new Loading<true>();
  readonly older = new Loading<true>();
  readonly newer = new Loading<true>();

  readonly rows = computed(() => this.held().rows);
  /** What they were searched for, if they were. */
  readonly selection = computed(() => this.choice()?.selection);
  readonly hasOlder = computed(() => this.held().hasOlder);
  /** Only an answer can tell that there is nothing. */
  readonly isEmpty = computed(
    () => this.loading.answer() === true && !this.hasOlder() && this.rows().length === 0,
  );

  /** Each time that all newer ones have come: how many there were. */
  readonly caughtUp = new Subject<number>();

  constructor() {
    const messageSyncService = inject(MessageSyncService);
    messageSyncService
      .on('messageChanged')
      .pipe(takeUntilDestroyed())
      .subscribe(({ id, ...changes }) => this.change(new Set([id]), changes));
    messageSyncService
      .on('messagesSeen')
      .pipe(takeUntilDestroyed())
      .subscribe((ids) => this.change(ids, { message_seen: 1 }));
    messageSyncService
      .on('messageDeleted')
      .pipe(takeUntilDestroyed())
      .subscribe(({ id }) => this.replace((rows) => rows.filter((row) => !sameId(row.id, id))));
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

  /** From the newest one on. Whatever was asked for before comes to nothing. */
  open(choice: MessageChoice): void {
    this.clear();
    this.choice.set(choice);
    void this.loading
      .ask((left) => this.askFirst(left))
      // Written after the service had answered, but told before the answer came.
      .then(() => (this.hasNews && this.loading.answer() ? this.catchUp() : undefined));
  }

  clear(): void {
    this.loading.clear();
    this.older.clear();
    this.newer.clear();
    this.hasNews = false;
    this.choice.set(undefined);
    this.held.set(nothing);
  }

  /** Whether others may have written what does not belong here. */
  isNarrowed(): boolean {
    const { author, selection } = this.choice() ?? {};
    return author !== undefined || selection !== undefined;
  }

  /** Whether what was written may belong here. */
  mayHold({ user_id, upper_contexts }: Written): boolean {
    const { id, author } = this.choice() ?? {};
    const isHere = !id || !upper_contexts || upper_contexts.some((box) => sameId(box, id));
    return isHere && (!author || !user_id || sameId(user_id, author.author_id));
  }

  /** Looks whether there are newer ones, and leaves them where they are. */
  async hasNewer(): Promise<boolean> {
    if (this.loading.underWay()) {
      // Nothing is being read yet: they come behind the first page.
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
      // Others have come meanwhile: only behind them there may be more.
      return last_id === this.rows()[0]?.id ? rows.length > 0 : await this.hasNewer();
    } catch (failure) {
      // Nobody has asked for them: the next one that is written lets us look again.
      if (!isRefusal(failure)) {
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
    await this.older.ask(async (left) => {
      const rows = await this.ask({ per_page: MESSAGES_PER_PAGE, ...(last_id && { last_id }) });
      if (!left.aborted) {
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
   * Fetches what was written since. However often it is called while an answer is on its way, one further
   * question follows it.
   */
  async catchUp(): Promise<void> {
    if (!this.choice()) {
      return;
    }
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
    await this.newer.ask(async (left) => {
      let added = 0;
      while (this.hasNews && !left.aborted) {
        this.hasNews = false;
        added += await this.askNewer(left);
      }
      if (!left.aborted) {
        this.caughtUp.next(added);
      }
      return true;
    });
    if (this.hasNews && this.newer.failure()) {
      // A phone that wakes up asks before it has a connection, and again as soon as it has one.
      await this.catchUp();
    }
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

  private async askFirst(left: AbortSignal): Promise<true> {
    const rows = await this.ask({ per_page: MESSAGES_PER_PAGE });
    const take = () => {
      if (!left.aborted) {
        this.held.set({ rows, hasOlder: Boolean(rows.at(-1)?.nextpage) });
      }
    };
    if (this.selection()) {
      take();
    } else {
      // They stand beside what one came for, and that is drawn first.
      await this.drawing.inTurn(take);
    }
    return true;
  }

  private async askNewer(left: AbortSignal): Promise<number> {
    const [newest] = this.rows();
    if (!newest) {
      await this.askFirst(left);
      return this.rows().length;
    }
    const rows = await this.ask({ last_id: newest.id, reverse: true });
    if (!left.aborted && rows.length > 0) {
      const fresh = new Set(rows.map(({ id }) => id));
      this.replace((held) => [...rows, ...held.filter(({ id }) => !fresh.has(id))]);
      this.tellItems(rows);
    }
    return rows.length;
  }

  /** What they bring now stands in the lists of the box too. */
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
