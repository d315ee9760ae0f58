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
import { VnIcon } from '../vn-icon';

/** Positions are fractions of a pixel on many screens. */
const NEARLY = 1;

/**
 * Cards side by side. Where they go on beyond the edge, arrows turn them by as many as are seen whole; where there is no
 * mouse the thumb does. What is marked as `action` stands at the end of the heading, and stays there when arrows come.
 */
@Component({
  selector: 'vn-card-row',
  imports: [NgTemplateOutlet, RouterLink, TranslatePipe, VnIcon],
  templateUrl: './vn-card-row.html',
  styleUrl: './vn-card-row.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnCardRow {
  private readonly strip = viewChild.required<ElementRef<HTMLElement>>('strip');
  private readonly row = viewChild.required<ElementRef<HTMLElement>>('row');

  readonly heading = input.required<string>();
  readonly icon = input<string>();
  /** Of the heading among those of the page. */
  readonly level = input(2);
  /** Where the heading leads, for links. */
  readonly address = input<readonly (string | number)[]>();
  /** The id of a panel that the heading opens instead. */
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
      // A listener in the template would have the page checked for changes at every step.
      strip.addEventListener('scroll', update, { passive: true });
    });
  }

  /** At once, for a card that has come before all others: the browser stays with the one that was first. */
  showFirst(): void {
    this.strip().nativeElement.scrollTo({ left: 0, behavior: 'instant' });
  }

  /** The first card that is not seen whole comes to the front. */
  protected turnOn(): void {
    const { from, to, edge } = this.sight();
    const next = this.cards().find(({ start, end }) => end > to + NEARLY && start > from + edge + NEARLY);
    this.scrollTo(next?.start ?? to);
  }

  /** The last card that was left behind comes back, and before it as many as there is room for. */
  protected turnBack(): void {
    const { from, to, edge } = this.sight();
    const behind = this.cards().filter(({ start }) => start < from - NEARLY);
    const last = behind.at(-1);
    const first = behind.find(({ start }) => last!.end - start <= to - from - edge) ?? last;
    this.scrollTo(first?.start ?? 0);
  }

  private updateEnds(): void {
    const { from, to } = this.sight();
    this.atStart.set(from <= NEARLY);
    this.atEnd.set(to >= this.row().nativeElement.offsetWidth - NEARLY);
  }

  /** Which part of the row is seen. The padding of the strip shows cards too. */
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
