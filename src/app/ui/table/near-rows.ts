/*
 * Virtual scrolling for `vn-table`. Messages use TanStack Virtual instead. It was tried for tables as well, with 5,000 rows
 * and a processor slowed down six times, and had two drawbacks: on a phone, each frame took up to twice as long, and the row
 * that the user was reading moved when the table changed its width.
 */
import {
  ChangeDetectorRef,
  ElementRef,
  afterRenderEffect,
  computed,
  inject,
  signal,
  untracked,
} from '@angular/core';

import { LONGEST_PAGE } from '../lists/vn-list-end';

interface RenderedRow {
  readonly index: number;
  /** Height in pixels of the rows skipped before this one. */
  readonly spaceBefore: number;
}

interface RenderedRows {
  readonly rows: readonly RenderedRow[];
  /** Height in pixels of the rows skipped after the last one. */
  readonly spaceAfter: number;
}

/** A visible row, and its distance in pixels from the top of the window. */
interface Anchor {
  readonly row: Element;
  readonly top: number;
}

const firstRows = (count: number): RenderedRows => ({
  rows: Array.from({ length: count }, (_, index) => ({ index, spaceBefore: 0 })),
  spaceAfter: 0,
});

/** Number of pixels to scroll until other rows are rendered. */
const STEP = 200;

/**
 * Renders only the rows near the viewport if a page has more than `LONGEST_PAGE` rows. The first visible row is the
 * anchor: it keeps its position on the screen while the rows above it are measured.
 */
export class NearRows {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly changeDetector = inject(ChangeDetectorRef);
  private readonly nearViewport = signal(firstRows(40), {
    equal: (one, other) => JSON.stringify(one) === JSON.stringify(other),
  });
  /** Height of each row including its opened details, by index. 0 until the row is rendered. */
  private heights = new Float64Array();
  /** Assumed height of rows that were never rendered. */
  private estimatedHeight = 0;
  private scrollContainer?: Element;
  private anchor?: Anchor;

  readonly isVirtual = computed(() => this.all().length > LONGEST_PAGE);
  readonly rendered = computed(() => (this.isVirtual() ? this.nearViewport() : firstRows(this.all().length)));

  /** `all` returns the rows of the open page. */
  constructor(private readonly all: () => readonly unknown[]) {
    const onScroll = ({ target }: Event) => {
      if (target instanceof Element && target.contains(this.host)) {
        this.scrollContainer = target;
        this.update();
      }
    };
    const measureAnew = (anchor?: Anchor) => {
      this.heights = new Float64Array(this.all().length);
      this.estimatedHeight = this.rowElements()[0]?.getBoundingClientRect().height ?? this.estimatedHeight;
      this.update(anchor);
    };
    afterRenderEffect((onCleanup) => {
      if (this.isVirtual()) {
        // Measure the rows again when the table or the window changes its size, since their text may wrap differently.
        const resized = new ResizeObserver(() => measureAnew(this.anchor));
        resized.observe(this.host.querySelector('thead')!);
        resized.observe(document.documentElement);
        document.addEventListener('scroll', onScroll, { capture: true, passive: true });
        onCleanup(() => {
          resized.disconnect();
          document.removeEventListener('scroll', onScroll, { capture: true });
        });
      }
    });
    afterRenderEffect(() => {
      if (this.isVirtual()) {
        this.all();
        untracked(measureAnew);
      }
    });
  }

  /** Renders the rows near the viewport. The anchor keeps its position on the screen. */
  private update(anchor = this.firstVisible()): void {
    const body = this.host.querySelector('tbody');
    if (!body?.offsetHeight) {
      // The table is hidden. Forget the anchor, since the page may have another scroll position when the table is
      // visible again.
      this.anchor = undefined;
      return;
    }
    this.measure();
    const offsets = this.offsets();
    const scrolled = anchor ? offsets[indexOf(anchor.row)] - anchor.top : -body.getBoundingClientRect().top;
    const before = this.nearViewport();
    this.nearViewport.set(this.rowsNear(scrolled, offsets));
    if (this.nearViewport() !== before) {
      // Render within this frame, or the user would see empty space for a moment.
      this.changeDetector.detectChanges();
    }
    this.keepInPlace(anchor);
    this.anchor = anchor ?? this.firstVisible();
  }

  /** Returns the distance of each row from the top of the table body. The last item is the height of all rows. */
  private offsets(): number[] {
    const offsets = [0];
    this.heights.forEach((height, index) => offsets.push(offsets[index] + (height || this.estimatedHeight)));
    return offsets;
  }

  /** Selects the rows to render when the top `scrolled` pixels of the table body are above the window. */
  private rowsNear(scrolled: number, offsets: readonly number[]): RenderedRows {
    const count = this.heights.length;
    const from = Math.floor(Math.min(scrolled, offsets[count]) / STEP) * STEP - innerHeight / 2;
    const to = from + STEP + 2 * innerHeight;
    // Keep the row with the focus and its neighbours, so that Tab can move the focus to them.
    const focused = indexOf(this.host.querySelector('tbody > :focus-within'));
    const rows: RenderedRow[] = [];
    let end = 0;
    for (let index = 0; index < count; index += 1) {
      if (Math.abs(index - focused) < 2 || (offsets[index + 1] > from && offsets[index] < to)) {
        rows.push({ index, spaceBefore: offsets[index] - end });
        end = offsets[index + 1];
      }
    }
    return { rows, spaceAfter: offsets[count] - end };
  }

  /** Scrolls the anchor back to its position on the screen, after newly measured rows above it have moved it. */
  private keepInPlace(anchor?: Anchor): void {
    // Don't scroll if the page is at its top, since that would hide its first lines.
    if (anchor?.row.isConnected && this.scrollContainer?.scrollTop) {
      const top = Math.round(anchor.row.getBoundingClientRect().top - anchor.top);
      this.scrollContainer.scrollBy({ top, behavior: 'instant' });
    }
  }

  private rowElements(): HTMLElement[] {
    return [...this.host.querySelectorAll<HTMLElement>('tbody > [data-index]')];
  }

  private firstVisible(): Anchor | undefined {
    const edge = this.scrollContainer?.getBoundingClientRect().top ?? 0;
    for (const row of this.rowElements()) {
      const { top } = row.getBoundingClientRect();
      if (top >= edge && top < innerHeight) {
        return { row, top };
      }
    }
    return undefined;
  }

  /**
   * Measures the rendered rows. Opened details are a separate element with the index of their row, so the heights are
   * added up.
   */
  private measure(): void {
    const elements = this.rowElements();
    elements.forEach((row) => (this.heights[indexOf(row)] = 0));
    elements.forEach((row) => (this.heights[indexOf(row)] += row.getBoundingClientRect().height));
  }
}

/** Returns the index of a row, or `NaN` without an element. */
const indexOf = (row: Element | null): number => Number(row?.getAttribute('data-index') ?? NaN);
