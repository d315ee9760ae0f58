import {
  ChangeDetectorRef,
  ElementRef,
  afterRenderEffect,
  computed,
  inject,
  signal,
  untracked,
} from '@angular/core';

import type { Identified } from '../../core/merged';
import { LONGEST_PAGE } from '../lists/vn-list-end';

/** Which rows are there. */
interface Near {
  /** Each with the room of those before it that are not. */
  readonly rows: readonly { readonly index: number; readonly room: number }[];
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
  /** Each with what it has opened. */
  private readonly heights = new Map<Identified['id'], number>();
  /** Of those that nobody has seen yet. */
  private usual = 0;
  /** Those that are drawn are some of these. */
  private rows: readonly Identified[] = [];
  private scroller?: Element;
  private held?: Held;

  readonly isCut = computed(() => this.all().length > LONGEST_PAGE);
  readonly shown = computed(() => (this.isCut() ? this.near() : firstOf(this.all().length)));

  constructor(private readonly all: () => readonly Identified[]) {
    const scrolled = ({ target }: Event) => {
      if (target instanceof Element && target.contains(this.host)) {
        this.scroller = target;
        this.look();
      }
    };
    // Also when a column opens beside the table, and when it was hidden and comes back.
    const resized = () => {
      this.heights.clear();
      this.usual = 0;
      this.look(this.held);
    };
    afterRenderEffect((onCleanup) => {
      if (this.isCut()) {
        const sizes = new ResizeObserver(resized);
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
      this.rows = this.all();
      untracked(() => this.look());
    });
  }

  private look(held = this.firstInSight()): void {
    const body = this.host.querySelector('tbody');
    if (!this.isCut() || !body?.offsetHeight) {
      // Whoever hides it finds it wherever the page stands then.
      this.held = undefined;
      return;
    }
    this.measure();
    const { rows, heights, usual } = this;
    const starts = [0];
    rows.forEach(({ id }, index) => starts.push(starts[index] + (heights.get(id) ?? usual)));
    const roomOf = (from: number, to: number) => starts[to] - starts[from];

    const passed = held ? starts[indexOf(held.row)] - held.top : -body.getBoundingClientRect().top;
    const from = Math.floor(Math.min(passed, starts[rows.length]) / STEP) * STEP - innerHeight / 2;
    const to = from + STEP + 2 * innerHeight;
    // Or else the keyboard would lose its place.
    const focused = indexOf(body.querySelector(':scope > :focus-within'));
    const near = [...rows.keys()].filter(
      (index) => index === focused || (starts[index + 1] > from && starts[index] < to),
    );
    const before = this.near();
    this.near.set({
      rows: near.map((index, nth) => ({ index, room: roomOf(nth && near[nth - 1] + 1, index) })),
      room: roomOf(near.at(-1)! + 1, rows.length),
    });
    if (this.near() !== before) {
      // At once, before anybody sees it.
      this.changes.detectChanges();
    }
    // At its very beginning a page grows downwards.
    if (held?.row.isConnected && this.scroller?.scrollTop) {
      const top = Math.round(held.row.getBoundingClientRect().top - held.top);
      this.scroller.scrollBy({ top, behavior: 'instant' });
    }
    this.held = this.firstInSight();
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

  /** Each row with what it has opened. */
  private measure(): void {
    const drawn = this.drawn();
    drawn.forEach((row) => this.heights.delete(this.idOf(row)));
    drawn.forEach((row) => {
      const before = this.heights.get(this.idOf(row)) ?? 0;
      this.heights.set(this.idOf(row), before + row.getBoundingClientRect().height);
    });
    this.usual ||= this.heights.get(this.idOf(drawn[0])) ?? 0;
  }

  private idOf(row: Element): Identified['id'] {
    return this.rows[indexOf(row)].id;
  }
}

const indexOf = (row: Element | null): number => Number(row?.getAttribute('data-index') ?? -1);
