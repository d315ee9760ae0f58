import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  Injector,
  afterNextRender,
  afterRenderEffect,
  booleanAttribute,
  computed,
  inject,
  input,
  output,
  signal,
  untracked,
  viewChildren,
} from '@angular/core';
import {
  Range,
  defaultRangeExtractor,
  injectVirtualizer,
  measureElement,
  observeElementOffset,
  observeElementRect,
} from '@tanstack/angular-virtual';

import type { Message } from '../../../contract/messages';
import { Drawing } from '../../core/drawing';
import { VnMessage } from './vn-message';

/** How high a card is until it has been drawn. */
const USUAL_HEIGHT = 260;

/** How many of them one sees at most. */
const IN_SIGHT = 3;

/**
 * Cards of messages, as many as there are. Only those near the window are drawn: each is measured, so that
 * nothing moves under the reader's eyes. It stands inside the element that scrolls.
 */
@Component({
  selector: 'vn-message-rows',
  imports: [VnMessage],
  templateUrl: './vn-message-rows.html',
  styleUrl: './vn-message-rows.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMessageRows {
  private readonly drawing = inject(Drawing);
  private readonly injector = inject(Injector);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly messages = input.required<readonly Message[]>();
  /** There are more than those. */
  readonly isGoingOn = input.required<boolean>();
  readonly replyLimit = input<number>();
  readonly fromProfile = input(false, { transform: booleanAttribute });
  /** They were searched for: the reader looks at where they will stand, and nothing else is being built meanwhile. */
  readonly isAwaited = input(false);
  readonly opened = output<Message>();
  /** A link of a card led elsewhere. */
  readonly left = output();

  readonly isAtTop = signal(true);
  readonly isHidden = signal(false);
  /** How many may be drawn by now. */
  private readonly due = signal(1);
  /** All that are in sight have been drawn. */
  readonly isComplete = computed(() => this.due() === Infinity);
  private readonly drawn = viewChildren<ElementRef<HTMLElement>>('row');

  protected readonly virtualizer = injectVirtualizer<HTMLElement, HTMLElement>(() => {
    const messages = this.messages();
    const isAwaited = this.isAwaited();
    const due = Math.max(isAwaited ? IN_SIGHT : 1, this.due());
    return {
      scrollElement: this.host.parentElement!,
      count: messages.length,
      getItemKey: (index) => messages[index].id,
      estimateSize: () => USUAL_HEIGHT,
      rangeExtractor: (range) => this.withFocused(range).slice(0, due),
      // What is new stands on top, and shows there. Whoever reads further down stays there.
      anchorTo: untracked(this.isAtTop) ? 'start' : 'end',
      overscan: 2,
      // To ask the browser how high the list is would hold up the first cards.
      initialRect: { width: 0, height: isAwaited ? innerHeight : 0 },
      // A list that is hidden has no size. It comes back as it was, with the focus where it was.
      observeElementRect: (virtualizer, tell) =>
        observeElementRect(virtualizer, (rect) => {
          if (rect.height > 0) {
            this.comeBack(virtualizer.scrollOffset);
            tell(rect);
          }
          this.isHidden.set(rect.height === 0);
        }),
      observeElementOffset: (virtualizer, tell) =>
        observeElementOffset(virtualizer, (offset, isScrolling) => {
          this.isAtTop.set(offset === 0);
          tell(offset, isScrolling);
        }),
      measureElement: (row, entry, virtualizer) =>
        measureElement(row, entry, virtualizer) ||
        (virtualizer.itemSizeCache.get(row.dataset['id']!) ?? USUAL_HEIGHT),
    };
  });

  constructor() {
    void this.begin();
    afterRenderEffect(() =>
      this.drawn().forEach((row) => this.virtualizer.measureElement(row.nativeElement)),
    );
  }

  /**
   * Cards are heavy: first comes one, or at once what one sees of those that are awaited, then a few more, then what one
   * will scroll to.
   */
  private async begin(): Promise<void> {
    for (const due of [IN_SIGHT, 5, Infinity]) {
      await this.drawing.inTurn(() => this.due.set(due));
    }
  }

  /** How many messages the reader has come to the end of. */
  passed(): number {
    const { scrollTop, clientHeight } = this.host.parentElement!;
    const lowest = this.virtualizer.getVirtualItemForOffset(scrollTop + clientHeight);
    if (!lowest) {
      return 0;
    }
    const passed = lowest.end <= scrollTop + clientHeight ? lowest.index + 1 : lowest.index;
    // Of those that are still to be drawn nobody knows yet where they will end.
    const last = this.drawn().at(-1)?.nativeElement.dataset['index'];
    return last ? Math.min(passed, Number(last) + 1) : 0;
  }

  scrollToTop(): void {
    this.virtualizer.scrollToOffset(0);
    // The browser itself would tell it with the next frame, and the top would stay empty for this one.
    this.host.parentElement!.dispatchEvent(new Event('scroll'));
  }

  /** Whoever asked for older ones goes on with the first of them. */
  focus(index: number): void {
    afterNextRender(
      () => this.host.querySelector<HTMLElement>(`[data-index="${index}"]`)?.focus({ preventScroll: true }),
      { injector: this.injector },
    );
  }

  /** What was written meanwhile has pushed the rows down, but nobody can scroll a hidden list. */
  private comeBack(offset: number | null): void {
    if (this.isHidden() && offset !== null) {
      this.host.parentElement!.scrollTop = offset;
    }
  }

  /** The card that has the focus stays wherever one scrolls, or the keyboard would lose its place. */
  private withFocused(range: Range): number[] {
    const drawn = defaultRangeExtractor(range);
    const focused = document.activeElement?.closest<HTMLElement>('vn-message-rows > ul > li');
    if (!focused || !this.host.contains(focused)) {
      return drawn;
    }
    const index = this.messages().findIndex(({ id }) => id === focused.dataset['id']);
    return index < 0 || drawn.includes(index) ? drawn : [...drawn, index].sort((a, b) => a - b);
  }
}
