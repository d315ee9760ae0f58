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
import { News } from './news';
import { FIRST_LOOK, SeenMarking } from './seen-marking';
import { VnMessage } from './vn-message';
import { VnMessageRows } from './vn-message-rows';
import { VnMoreMessages } from './vn-more-messages';

/**
 * Messages that one stays with: what is new is offered, what was read is marked, and one of them can be shown alone with
 * all its replies. What stands inside lies above them.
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

  /** Another one begins anew. None: there is nothing to show. */
  readonly choice = input.required<MessageChoice | undefined>();
  /** They stand beside their author. */
  readonly fromProfile = input(false, { transform: booleanAttribute });

  /** A link of a message led elsewhere. */
  readonly left = output();
  /** Not only what was searched for is to be shown any more. */
  readonly widened = output();
  /** So the user has said. */
  readonly cleared = output();

  private readonly scroller = viewChild.required<ElementRef<HTMLElement>>('scroller');
  private readonly banner = viewChild<ElementRef<HTMLElement>>('banner');
  private readonly back = viewChild<ElementRef<HTMLElement>>('back');
  protected readonly rows = viewChild(VnMessageRows);

  protected readonly stream = new MessageStream();
  protected readonly news = new News(this.stream, this.rows, () => this.widened.emit());
  private readonly seenMarking = new SeenMarking(() =>
    this.stream.rows().slice(0, this.rows()?.passed() ?? 0),
  );

  private readonly openedId = signal<string | undefined>(undefined);
  private opener: Element | null = null;
  /** As the stream holds it: gone from there, it is gone here too. */
  protected readonly single = computed(() => this.stream.rows().find(({ id }) => id === this.openedId()));
  protected readonly arrow = mdiArrowLeft;
  /** Whoever does not see the page is told how the search went. Where nothing was found, that speaks for itself. */
  protected readonly found = computed(() =>
    this.stream.rows().length > 0 ? this.stream.selection()?.search : undefined,
  );

  constructor() {
    afterNextRender(() => this.seenMarking.watch(this.scroller().nativeElement));
    effect(() => {
      this.stream.rows();
      this.rows()?.isComplete();
      this.seenMarking.look(FIRST_LOOK);
    });
    effect(() => {
      // It fades: whoever pressed it goes on with what it has brought.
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
