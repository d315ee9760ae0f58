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

/** Width in pixels of the button that shows how many groups are hidden. */
const MORE_BUTTON_WIDTH = 56;

/** Names of groups, as many as fit into one line. A button shows the others in further lines. */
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
  /** Names of the hidden groups. */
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

  /** Shows all groups. The focus moves to a neighbour of the button, which disappears. */
  protected unfold(): void {
    const goOn = focusBeside();
    this.isWhole.set(true);
    void goOn();
  }

  /** Counts how many groups fit into the line. Hidden ones keep their width, so they are measured too. */
  private measure(line: HTMLElement): void {
    const gap = parseFloat(getComputedStyle(line).columnGap);
    const ends: number[] = [];
    for (const group of line.querySelectorAll<HTMLElement>('.group')) {
      ends.push((ends.at(-1) ?? -gap) + gap + group.offsetWidth);
    }
    const lineWidth = line.clientWidth;
    const fitting = ends.filter((end) => end + gap + MORE_BUTTON_WIDTH <= lineWidth).length;
    this.fitting.set(ends.at(-1)! <= lineWidth ? ends.length : Math.max(1, fitting));
  }
}
