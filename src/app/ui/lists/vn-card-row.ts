import { NgTemplateOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  afterNextRender,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { RouterLink } from '@angular/router';
import { mdiChevronLeft, mdiChevronRight } from '@mdi/js';

import { TranslatePipe } from '../../startup/translate-pipe';
import { AboutPipe } from '../text/about-pipe';
import { VnIcon } from '../vn-icon';

/** Tolerance in pixels, since scroll positions are fractions on many screens. */
const TOLERANCE = 1;

/**
 * Row of cards with a heading. If the cards are wider than the row, arrow buttons scroll by as many as are fully
 * visible. On touch screens the user swipes instead. Content marked as `action` stands at the end of the heading, and
 * doesn't move when the arrows appear.
 */
@Component({
  selector: 'vn-card-row',
  imports: [AboutPipe, NgTemplateOutlet, RouterLink, TranslatePipe, VnIcon],
  templateUrl: './vn-card-row.html',
  styleUrl: './vn-card-row.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnCardRow {
  private readonly strip = viewChild.required<ElementRef<HTMLElement>>('strip');
  private readonly row = viewChild.required<ElementRef<HTMLElement>>('row');

  readonly heading = input.required<string>();
  readonly icon = input<string>();
  /** Level of the heading in the page, for screen readers. */
  readonly level = input(2);
  /** Route that the heading links to. */
  readonly address = input<readonly (string | number)[]>();
  /** Id of a popover that the heading opens, instead of being a link. */
  readonly panel = input<string>();

  protected readonly atStart = signal(true);
  protected readonly atEnd = signal(true);
  protected readonly icons = { previous: mdiChevronLeft, next: mdiChevronRight };

  constructor() {
    const destroyRef = inject(DestroyRef);
    afterNextRender(() => {
      const strip = this.strip().nativeElement;
      const update = () => this.updateEnds();
      const sizes = new ResizeObserver(update);
      sizes.observe(strip);
      sizes.observe(this.row().nativeElement);
      destroyRef.onDestroy(() => sizes.disconnect());
      // A listener in the template would trigger change detection at every scroll event.
      strip.addEventListener('scroll', update, { passive: true });
    });
  }

  /**
   * Scrolls to the first card without animation. Call this after inserting a card at the start, since the browser keeps
   * showing the card that was first before.
   */
  showFirst(): void {
    this.strip().nativeElement.scrollTo({ left: 0, behavior: 'instant' });
  }

  /** Scrolls on, until the first card that is not fully visible is at the start. */
  protected turnOn(): void {
    const { from, to, edge } = this.sight();
    const next = this.cards().find(
      ({ start, end }) => end > to + TOLERANCE && start > from + edge + TOLERANCE,
    );
    this.scrollTo(next?.start ?? to);
  }

  /** Scrolls back, until the last card cut off at the start is visible, with as many before it as fit. */
  protected turnBack(): void {
    const { from, to, edge } = this.sight();
    const behind = this.cards().filter(({ start }) => start < from - TOLERANCE);
    const last = behind.at(-1);
    const first = behind.find(({ start }) => last!.end - start <= to - from - edge) ?? last;
    this.scrollTo(first?.start ?? 0);
  }

  private updateEnds(): void {
    const { from, to } = this.sight();
    this.atStart.set(from <= TOLERANCE);
    this.atEnd.set(to >= this.row().nativeElement.offsetWidth - TOLERANCE);
  }

  /** Returns the visible part of the row, in pixels. Cards are visible in the padding of the strip too. */
  private sight() {
    const { scrollLeft, clientWidth } = this.strip().nativeElement;
    const edge = this.row().nativeElement.offsetLeft;
    const from = scrollLeft - edge;
    return { from, to: from + clientWidth, edge };
  }

  private cards() {
    const cards = Array.from(this.row().nativeElement.children) as HTMLElement[];
    return cards.map(({ offsetLeft, offsetWidth }) => ({
      start: offsetLeft,
      end: offsetLeft + offsetWidth,
    }));
  }

  private scrollTo(left: number): void {
    this.strip().nativeElement.scrollTo({ left });
  }
}
