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
import { drawInSteps } from '../../core/draw-in-steps';
import { VnMessage } from './vn-message';
import { VnRowOf } from './vn-row-of';

/** Estimated height of a card in pixels, until it is rendered and measured. */
const ESTIMATED_HEIGHT = 260;

/** How many cards fit on the screen at most. */
const MOST_VISIBLE = 3;

/**
 * Virtual list of message cards: renders only those near the viewport, and measures each, so that nothing moves while
 * the user reads. The parent element has to be the scroll container.
 */
@Component({
  selector: 'vn-message-rows',
  imports: [VnMessage, VnRowOf],
  templateUrl: './vn-message-rows.html',
  styleUrl: './vn-message-rows.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMessageRows {
  private readonly injector = inject(Injector);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly messages = input.required<readonly Message[]>();
  /** Whether there are older messages that have not been loaded. */
  readonly isGoingOn = input.required<boolean>();
  readonly replyLimit = input<number>();
  readonly fromProfile = input(false, { transform: booleanAttribute });
  /**
   * Whether the messages are search results. The user is waiting for them, so the visible ones are rendered at once.
   */
  readonly isAwaited = input(false);
  readonly opened = output<Message>();
  /** Emits when the user follows a link in a card to another page. */
  readonly left = output();

  readonly isAtTop = signal(true);
  readonly isHidden = signal(false);
  /** Number of cards to render. It grows step by step, since cards are heavy. */
  private readonly due = signal(1);
  /** Whether all visible cards have been rendered. */
  readonly isComplete = computed(() => this.due() === Infinity);
  private readonly drawn = viewChildren<ElementRef<HTMLElement>>('row');
  /** Index of the first message that the user may have seen. */
  private firstSeen = 0;

  protected readonly virtualizer = injectVirtualizer<HTMLElement, HTMLElement>(() => {
    const messages = this.messages();
    const isAwaited = this.isAwaited();
    const due = Math.max(isAwaited ? MOST_VISIBLE : 1, this.due());
    return {
      scrollElement: this.host.parentElement!,
      count: messages.length,
      getItemKey: (index) => messages[index].id,
      estimateSize: () => ESTIMATED_HEIGHT,
      rangeExtractor: (range) => this.withFocused(range).slice(0, due),
      // New messages are inserted at the top. Users at the top see them at once; for those who read further down,
      // nothing moves.
      anchorTo: untracked(this.isAtTop) ? 'start' : 'end',
      overscan: 2,
      // Height until the list is measured. With the window's height as an estimate, search results are rendered at
      // once; with 0, other messages wait for the measurement.
      initialRect: { width: 0, height: isAwaited ? innerHeight : 0 },
      // Ignore the height 0 of a hidden list. Otherwise its cards would be removed, and the focus would be lost.
      observeElementRect: (virtualizer, callback) =>
        observeElementRect(virtualizer, (rect) => {
          if (rect.height > 0) {
            this.comeBack(virtualizer.scrollOffset);
            callback(rect);
          }
          this.isHidden.set(rect.height === 0);
        }),
      observeElementOffset: (virtualizer, callback) =>
        observeElementOffset(virtualizer, (offset, isScrolling) => {
          this.isAtTop.set(offset === 0);
          this.firstSeen = Math.min(this.firstSeen, virtualizer.getVirtualItemForOffset(offset)?.index ?? 0);
          callback(offset, isScrolling);
        }),
      measureElement: (row, entry, virtualizer) =>
        measureElement(row, entry, virtualizer) ||
        (virtualizer.itemSizeCache.get(row.dataset['id']!) ?? ESTIMATED_HEIGHT),
    };
  });

  constructor() {
    // A single card first (or all visible ones, if they are search results), then a few more, then all near the window.
    drawInSteps(
      this.due,
      () => Infinity,
      (due) => this.due.set([MOST_VISIBLE, 5].find((next) => next > due) ?? Infinity),
    );
    afterRenderEffect(() =>
      this.drawn().forEach((row) => this.virtualizer.measureElement(row.nativeElement)),
    );
  }

  /** Returns the messages whose end the user has reached by scrolling. */
  passed(): readonly Message[] {
    const { scrollTop, clientHeight } = this.host.parentElement!;
    const lowest = this.virtualizer.getVirtualItemForOffset(scrollTop + clientHeight);
    if (!lowest) {
      return [];
    }
    const passed = lowest.end <= scrollTop + clientHeight ? lowest.index + 1 : lowest.index;
    // Count only rendered cards, since the position of all others is an estimate.
    const last = this.drawn().at(-1)?.nativeElement.dataset['index'];
    return last ? this.messages().slice(this.firstSeen, Math.min(passed, Number(last) + 1)) : [];
  }

  /** Excludes the messages above an index from `passed` until the user scrolls up to them. */
  skipTo(index: number): void {
    this.firstSeen = index;
  }

  scrollToTop(): void {
    this.virtualizer.scrollToOffset(0);
    // Tell the virtualizer now that the list was scrolled: the browser fires `scroll` only with the next frame, and
    // until then the cards at the top would be missing.
    this.host.parentElement!.dispatchEvent(new Event('scroll'));
  }

  /** Focuses a card after the next render, for example the first of those that were just loaded. */
  focus(index: number): void {
    afterNextRender(
      () => this.host.querySelector<HTMLElement>(`[data-index="${index}"]`)?.focus({ preventScroll: true }),
      { injector: this.injector },
    );
  }

  /**
   * Restores the scroll position of a list that was hidden. New messages may have moved its cards down, but a hidden
   * list can't be scrolled.
   */
  private comeBack(offset: number | null): void {
    if (this.isHidden() && offset !== null) {
      this.host.parentElement!.scrollTop = offset;
    }
  }

  /** Keeps the focused card in the page when it is scrolled away. Otherwise keyboard users would lose their place. */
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
