import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  Injector,
  afterNextRender,
  booleanAttribute,
  computed,
  effect,
  inject,
  input,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { mdiArrowLeft } from '@mdi/js';

import { TranslatePipe } from '../../startup/translate-pipe';
import { MessageChoice, MessageStream } from '../../stores/message-stream';
import { CapitalPipe } from '../text/capital-pipe';
import { VnIcon } from '../vn-icon';
import { MessageDrafts } from './message-drafts';
import { News } from './news';
import { ReplySynchronizer } from './reply-synchronizer';
import { READING_TIME, SeenMarking } from './seen-marking';
import { VnMessage } from './vn-message';
import { VnMessageRows } from './vn-message-rows';
import { VnMoreMessages } from './vn-more-messages';

/**
 * Shows a list of messages, and keeps it up to date: a banner announces new messages, and those that the user has read
 * are marked as seen. The user can open a message to see all its replies. Projected content appears above the list.
 */
@Component({
  selector: 'vn-message-stream',
  imports: [CapitalPipe, TranslatePipe, VnIcon, VnMessage, VnMessageRows, VnMoreMessages],
  templateUrl: './vn-message-stream.html',
  styleUrl: './vn-message-stream.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMessageStream {
  private readonly injector = inject(Injector);

  /** Which messages to show. A new value reloads the list, `undefined` empties it. */
  readonly choice = input.required<MessageChoice | undefined>();
  /** Whether the list is part of a user's profile. Names then link to profiles, instead of opening a dialog. */
  readonly fromProfile = input(false, { transform: booleanAttribute });

  /** Emits when the user follows a link in a message to another page. */
  readonly left = output();
  /** Emits when the user writes a message during a search. The search has to end, so that the message appears. */
  readonly widened = output();
  /** Emits when the user clears a search without results. */
  readonly cleared = output();

  readonly scroller = viewChild.required<ElementRef<HTMLElement>>('scroller');
  private readonly banner = viewChild<ElementRef<HTMLElement>>('banner');
  private readonly back = viewChild<ElementRef<HTMLElement>>('back');
  readonly rows = viewChild(VnMessageRows);

  private readonly drafts = inject(MessageDrafts);
  private readonly replies = inject(ReplySynchronizer);
  readonly stream = new MessageStream(
    (id) => [{ id }, ...this.replies.getReplies(id)].some((written) => this.drafts.isOpen(written.id)),
    (rows) => this.replies.loadAhead(rows),
  );
  protected readonly news = new News(this.stream, this.rows, () => this.widened.emit());
  private readonly seenMarking = new SeenMarking(() => this.rows()?.passed() ?? []);

  private readonly openedId = signal<string | undefined>(undefined);
  private opener: Element | null = null;
  /** The message that the user has opened to see all its replies. It closes if the message is deleted. */
  protected readonly single = computed(() => this.stream.rows().find(({ id }) => id === this.openedId()));
  protected readonly arrow = mdiArrowLeft;
  /** Search text, announced to screen readers when there are results. If there are none, `vn-nothing-found` says so. */
  protected readonly found = computed(() =>
    this.stream.rows().length > 0 ? this.stream.selection()?.search : undefined,
  );

  constructor() {
    afterNextRender(() => this.seenMarking.watch(this.scroller().nativeElement));
    effect(() => {
      this.stream.rows();
      this.rows()?.isComplete();
      this.seenMarking.look(READING_TIME);
    });
    effect(() => {
      // Before the banner disappears, move the focus from it to the first new message.
      if (this.news.isOver() && this.banner()?.nativeElement === document.activeElement) {
        this.rows()?.focus(0);
      }
    });
    effect(() => {
      const choice = this.choice();
      untracked(() => this.begin(choice));
    });
  }

  private begin(choice: MessageChoice | undefined): void {
    this.openedId.set(undefined);
    this.news.clear();
    if (choice) {
      this.stream.open(choice);
    } else {
      this.stream.clear();
    }
  }

  protected open(id: string): void {
    this.opener = document.activeElement;
    this.openedId.set(id);
    this.afterDrawing(() => this.back()?.nativeElement.focus());
  }

  protected close(): void {
    this.openedId.set(undefined);
    this.afterDrawing(() => (this.opener as HTMLElement | null)?.focus({ preventScroll: true }));
  }

  private afterDrawing(move: () => void): void {
    afterNextRender(move, { injector: this.injector });
  }
}
