import {
  DestroyRef,
  ElementRef,
  afterRenderEffect,
  computed,
  inject,
  signal,
  untracked,
} from '@angular/core';

import { LONGEST_PAGE } from '../lists/vn-list-end';

/** So many come and go together. */
const STEP = 4;

/** Which rows are there, and how much room those before and behind them take. */
interface Near {
  readonly from: number;
  readonly to: number;
  readonly above: number;
  readonly below: number;
}

/**
 * Hundreds of rows would hold up whoever scrolls. Only those near the window are there, and the others keep their room: each
 * is measured before it goes, so that nothing moves under the reader's eyes.
 */
export class NearRows {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private heights: number[] = [];
  /** Of a row that nobody has seen yet. */
  private usual = 0;
  private readonly near = signal<Near>(
    { from: 0, to: 10 * STEP, above: 0, below: 0 },
    { equal: (one, other) => JSON.stringify(one) === JSON.stringify(other) },
  );

  readonly isCut = computed(() => this.count() > LONGEST_PAGE);
  readonly range = computed<Near>(() =>
    this.isCut() ? this.near() : { from: 0, to: this.count(), above: 0, below: 0 },
  );

  /** `count` tells how many there are in all. */
  constructor(private readonly count: () => number) {
    const look = () => {
      const body = untracked(this.isCut) && this.host.querySelector('tbody');
      // What is hidden has no height.
      if (body && body.offsetHeight > 0) {
        this.look(body);
      }
    };
    const lookAnew = () => {
      this.heights = [];
      this.usual = 0;
      look();
    };
    // Whatever it is that scrolls around the table.
    document.addEventListener('scroll', look, { capture: true, passive: true });
    addEventListener('resize', lookAnew);
    inject(DestroyRef).onDestroy(() => {
      document.removeEventListener('scroll', look, { capture: true });
      removeEventListener('resize', lookAnew);
    });
    afterRenderEffect(() => {
      this.count();
      look();
    });
  }

  private look(body: HTMLElement): void {
    this.measure(body);
    const count = untracked(this.count);
    const { top } = body.getBoundingClientRect();
    // Or else the keyboard would lose its place.
    const kept = indexOf(document.activeElement?.closest('tr'), body);
    let [from, to, above, end] = [0, 0, 0, 0];
    for (let index = 0; index < count && (end < -top + innerHeight * 1.5 || index <= (kept ?? 0));) {
      if (end < -top - innerHeight / 2 && index <= (kept ?? index)) {
        [from, above] = [index, end];
      }
      for (to = Math.min(index + STEP, count); index < to; index += 1) {
        end += this.heights[index] ?? this.usual;
      }
    }
    // Of those behind them, nearly all are still to be seen.
    const below = (count - to) * this.usual;
    this.near.set({ from, to, above, below });
  }

  /** Each with what it has opened. */
  private measure(body: HTMLElement): void {
    let index: number | undefined;
    for (const row of body.querySelectorAll<HTMLElement>(':scope > [role=row]')) {
      const { height } = row.getBoundingClientRect();
      const own = indexOf(row, body);
      index = own ?? index;
      if (index !== undefined) {
        this.heights[index] = own === undefined ? this.heights[index] + height : height;
      }
    }
    // The last one measured is as good as any, and nothing above may move when others turn out higher.
    this.usual ||= this.heights.at(-1) ?? 0;
  }
}

/** The head of the table is its first row. */
function indexOf(row: Element | null | undefined, body: HTMLElement): number | undefined {
  const place = row && body.contains(row) ? row.getAttribute('aria-rowindex') : null;
  return place ? Number(place) - 2 : undefined;
}
