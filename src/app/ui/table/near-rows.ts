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

/** A visible row, and its distance from the top of the window. */
interface Anchor {
  readonly row: Element;
  readonly top: number;
}

const firstRows = (count: number): RenderedRows => ({
  rows: Array.from({ length: count }, (_, index) => ({ index, spaceBefore: 0 })),
  spaceAfter: 0,
});

/** Scrolling renders other rows only after this many pixels. */
const STEP = 200;

/**
 * Virtual scrolling for `vn-table`: of a list longer than `LONGEST_PAGE`, only the rows near the viewport are rendered, and
 * spacers stand for the others.
 *
 * TanStack Virtual, which renders the messages, was tried here with 5,000 rows and the processor slowed down six times.
 * On a phone each frame took up to twice as long, and a table that became wider or narrower moved the row that the user was
 * reading. Here that row is the anchor: it keeps its place while rows above it are measured for the first time.
 */
export class NearRows {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly changeDetector = inject(ChangeDetectorRef);
  private readonly nearViewport = signal(firstRows(40), {
    equal: (one, other) => JSON.stringify(one) === JSON.stringify(other),
  });
  /** Height of each row including its opened details, by index. 0 until the row is rendered. */
  private heights = new Float64Array();
  /** Assumed for rows that were never rendered. */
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
        // The table's width also changes when a column opens beside it, and when the hidden page is shown again.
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

  /** Renders the rows near the viewport, with the anchor where it was. */
  private update(anchor = this.firstVisible()): void {
    const body = this.host.querySelector('tbody');
    if (!body?.offsetHeight) {
      // The table is hidden. When it is shown again, the page may be scrolled to another place.
      this.anchor = undefined;
      return;
    }
    this.measure();
    const offsets = this.offsets();
    const scrolled = anchor ? offsets[indexOf(anchor.row)] - anchor.top : -body.getBoundingClientRect().top;
    const before = this.nearViewport();
    this.nearViewport.set(this.rowsNear(scrolled, offsets));
    if (this.nearViewport() !== before) {
      // Render within this frame, or the user would see the spacer for a moment.
      this.changeDetector.detectChanges();
    }
    this.keepInPlace(anchor);
    this.anchor = anchor ?? this.firstVisible();
  }

  /** Returns the distance of each row from the top of the table body, and the height of all rows as the last item. */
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
    // The row with the focus stays, with its neighbours: the Tab key continues from there.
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

  /** Scrolls by as much as the anchor was moved by newly measured rows above it. */
  private keepInPlace(anchor?: Anchor): void {
    // At the top of the page there is nothing to correct: rows only push others down.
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

  /** A row and its opened details are two elements with the same index: their heights add up. */
  private measure(): void {
    const elements = this.rowElements();
    elements.forEach((row) => (this.heights[indexOf(row)] = 0));
    elements.forEach((row) => (this.heights[indexOf(row)] += row.getBoundingClientRect().height));
  }
}

/** `NaN` without an element. */
const indexOf = (row: Element | null): number => Number(row?.getAttribute('data-index') ?? NaN);
