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

interface NearRow {
  readonly index: number;
  /** Of those before it that are not there. */
  readonly room: number;
}

/** Which rows are there. */
interface Near {
  readonly rows: readonly NearRow[];
  /** Of all behind them. */
  readonly room: number;
}

/** The first that begins in sight. */
interface Held {
  readonly row: Element;
  readonly top: number;
}

const firstOf = (count: number): Near => ({
  rows: Array.from({ length: count }, (_, index) => ({ index, room: 0 })),
  room: 0,
});

/** Pixels after which others come. */
const STEP = 200;

/**
 * Hundreds of rows would hold up whoever scrolls. Only those near the window are there, and the others keep their room. How
 * much that is shows only once they have been drawn, so the row that the reader looks at is held where it stands.
 */
export class NearRows {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly changes = inject(ChangeDetectorRef);
  private readonly near = signal(firstOf(40), {
    equal: (one, other) => JSON.stringify(one) === JSON.stringify(other),
  });
  /** Of each row with what it has opened, or 0. */
  private heights = new Float64Array();
  /** Of a row that nobody has seen yet. */
  private usual = 0;
  private scroller?: Element;
  private held?: Held;

  readonly isCut = computed(() => this.all().length > LONGEST_PAGE);
  readonly shown = computed(() => (this.isCut() ? this.near() : firstOf(this.all().length)));

  /** `all` tells what there is. */
  constructor(private readonly all: () => readonly unknown[]) {
    const scrolled = ({ target }: Event) => {
      if (target instanceof Element && target.contains(this.host)) {
        this.scroller = target;
        this.look();
      }
    };
    const lookAnew = (held?: Held) => {
      this.heights = new Float64Array(this.all().length);
      this.usual = this.drawn()[0]?.getBoundingClientRect().height ?? this.usual;
      this.look(held);
    };
    afterRenderEffect((onCleanup) => {
      if (this.isCut()) {
        // Also when a column opens beside the table, and when it was hidden and comes back.
        const sizes = new ResizeObserver(() => lookAnew(this.held));
        sizes.observe(this.host.querySelector('thead')!);
        sizes.observe(document.documentElement);
        document.addEventListener('scroll', scrolled, { capture: true, passive: true });
        onCleanup(() => {
          sizes.disconnect();
          document.removeEventListener('scroll', scrolled, { capture: true });
        });
      }
    });
    afterRenderEffect(() => {
      if (this.isCut()) {
        this.all();
        untracked(lookAnew);
      }
    });
  }

  private look(held = this.firstInSight()): void {
    const body = this.host.querySelector('tbody');
    if (!body?.offsetHeight) {
      // It was hidden, and comes back wherever the page stands then.
      this.held = undefined;
      return;
    }
    this.measure();
    const count = this.heights.length;
    const starts = [0];
    for (let index = 0; index < count; index += 1) {
      starts.push(starts[index] + (this.heights[index] || this.usual));
    }
    const passed = held ? starts[indexOf(held.row)] - held.top : -body.getBoundingClientRect().top;
    const from = Math.floor(Math.min(passed, starts[count]) / STEP) * STEP - innerHeight / 2;
    const to = from + STEP + 2 * innerHeight;
    // The keyboard keeps its place, and goes on from there.
    const focused = indexOf(body.querySelector(':scope > :focus-within'));

    const rows: NearRow[] = [];
    let end = 0;
    for (let index = 0; index < count; index += 1) {
      if (Math.abs(index - focused) < 2 || (starts[index + 1] > from && starts[index] < to)) {
        rows.push({ index, room: starts[index] - end });
        end = starts[index + 1];
      }
    }
    const before = this.near();
    this.near.set({ rows, room: starts[count] - end });
    if (this.near() !== before) {
      // At once, before anybody sees it.
      this.changes.detectChanges();
    }
    // At its very beginning a page grows downwards.
    if (held?.row.isConnected && this.scroller?.scrollTop) {
      const top = Math.round(held.row.getBoundingClientRect().top - held.top);
      this.scroller.scrollBy({ top, behavior: 'instant' });
    }
    this.held = held ?? this.firstInSight();
  }

  private drawn(): HTMLElement[] {
    return [...this.host.querySelectorAll<HTMLElement>('tbody > [data-index]')];
  }

  private firstInSight(): Held | undefined {
    const edge = this.scroller?.getBoundingClientRect().top ?? 0;
    for (const row of this.drawn()) {
      const { top } = row.getBoundingClientRect();
      if (top >= edge && top < innerHeight) {
        return { row, top };
      }
    }
    return undefined;
  }

  private measure(): void {
    const drawn = this.drawn();
    drawn.forEach((row) => (this.heights[indexOf(row)] = 0));
    drawn.forEach((row) => (this.heights[indexOf(row)] += row.getBoundingClientRect().height));
  }
}

/** Of a row or of what it has opened. */
const indexOf = (row: Element | null): number => Number(row?.getAttribute('data-index') ?? NaN);
