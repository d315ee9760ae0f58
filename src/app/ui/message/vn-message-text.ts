import { ChangeDetectionStrategy, Component, computed, input, linkedSignal } from '@angular/core';

import { VnUnfold } from './vn-unfold';

/** Text of a message or reply. Shows the first lines of a long text, until the user clicks it. */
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
  /** Number of lines to show of a long text. Has to be the same as `--lines` in the styles. */
  readonly lines = input(8);

  protected readonly isLong = computed(() => estimatedLines(this.text()) > this.lines());
  protected readonly isWhole = linkedSignal({ source: this.isLong, computation: () => false });

  protected toggle(): void {
    // A click that ends a text selection changes nothing: the user wants to copy the text.
    if (this.isLong() && getSelection()?.isCollapsed !== false) {
      this.isWhole.update((isWhole) => !isWhole);
    }
  }
}

/**
 * Characters per line in the narrowest column. If the number of lines is underestimated, the text is just shown in
 * full.
 */
const LINE_LENGTH = 35;

function estimatedLines(text: string): number {
  return text
    .split('\n')
    .reduce((lines, paragraph) => lines + 1 + Math.floor(paragraph.length / LINE_LENGTH), 0);
}
