import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  afterRenderEffect,
  computed,
  input,
  signal,
  viewChild,
} from '@angular/core';

import type { Group } from '../../../contract/groups';
import { focusBeside } from '../../ui/focus-beside';

/** What tells how many more there are. */
const REST_WIDTH = 56;

/** Groups side by side, as many as there is room for in one line. The others unfold below. */
@Component({
  selector: 'vn-group-line',
  template: `
    <ul #line [class.whole]="isWhole()">
      @for (group of groups(); track group.id) {
        <li class="group" [class.left-out]="!isWhole() && $index >= fitting()" [title]="group.name">
          {{ group.name }}
        </li>
      }
      @if (!isWhole() && rest()) {
        <li>
          <button type="button" class="vn-plain" [title]="rest()" (click)="unfold()">
            +{{ groups().length - fitting() }}<span class="vn-unseen">: {{ rest() }}</span>
          </button>
        </li>
      }
    </ul>
  `,
  styleUrl: './vn-group-line.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnGroupLine {
  private readonly line = viewChild.required<ElementRef<HTMLElement>>('line');

  readonly groups = input.required<readonly Pick<Group, 'id' | 'name'>[]>();

  protected readonly isWhole = signal(false);
  protected readonly fitting = signal(Infinity);
  /** The names of those that are left out. */
  protected readonly rest = computed(() =>
    this.groups()
      .slice(this.fitting())
      .map(({ name }) => name)
      .join(', '),
  );

  constructor() {
    afterRenderEffect((onCleanup) => {
      this.groups();
      const line = this.line().nativeElement;
      this.measure(line);
      const sizes = new ResizeObserver(() => this.measure(line));
      sizes.observe(line);
      onCleanup(() => sizes.disconnect());
    });
  }

  /** The button is gone then: the keyboard goes on beside it. */
  protected unfold(): void {
    const goOn = focusBeside();
    this.isWhole.set(true);
    void goOn();
  }

  /** Those that are left out are still as wide as they would be. */
  private measure(line: HTMLElement): void {
    const gap = parseFloat(getComputedStyle(line).columnGap);
    const ends: number[] = [];
    for (const group of line.querySelectorAll<HTMLElement>('.group')) {
      ends.push((ends.at(-1) ?? -gap) + gap + group.offsetWidth);
    }
    const room = line.clientWidth;
    const fitting = ends.filter((end) => end + gap + REST_WIDTH <= room).length;
    this.fitting.set(ends.at(-1)! <= room ? ends.length : Math.max(1, fitting));
  }
}
