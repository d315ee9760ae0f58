import { ChangeDetectionStrategy, Component, computed, input, linkedSignal } from '@angular/core';

import { VnUnfold } from './vn-unfold';

/** What somebody wrote. A long text shows its first lines, until a click shows all of it. */
@Component({
  selector: 'vn-message-text',
  imports: [VnUnfold],
  template: `{{ text() }}
    @if (isLong()) {
      <vn-unfold [isWhole]="isWhole()" />
    }`,
  styleUrl: './vn-message-text.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    '[class.folded]': 'isLong() && !isWhole()',
    '[class.whole]': 'isWhole()',
    '(click)': 'toggle()',
  },
})
export class VnMessageText {
  readonly text = input.required<string>();
  /** As many as `--lines` of its styles. */
  readonly lines = input(8);

  protected readonly isLong = computed(() => estimatedLines(this.text()) > this.lines());
  protected readonly isWhole = linkedSignal({ source: this.isLong, computation: () => false });

  protected toggle(): void {
    // Whoever has just marked some words wants to copy them.
    if (this.isLong() && getSelection()?.isCollapsed !== false) {
      this.isWhole.update((isWhole) => !isWhole);
    }
  }
}

/** Letters in a line of the narrowest column. What is thought to be short is simply shown whole. */
const LINE = 35;

function estimatedLines(text: string): number {
  return text.split('\n').reduce((lines, paragraph) => lines + 1 + Math.floor(paragraph.length / LINE), 0);
}
