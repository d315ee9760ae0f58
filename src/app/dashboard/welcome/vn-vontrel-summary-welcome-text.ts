import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  effect,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { mdiChevronDown } from '@mdi/js';

import { TranslatePipe } from '../../startup/translate-pipe';
import { VnIcon } from '../../ui/vn-icon';

/**
 * Collapsible description and figures on a dashboard. The parent projects a heading, marked as `heading`, and
 * `vn-figure`s.
 */
@Component({
  selector: 'vn-vontrel-summary-welcome-text',
  imports: [TranslatePipe, VnIcon],
  templateUrl: './vn-vontrel-summary-welcome-text.html',
  styleUrl: './vn-vontrel-summary-welcome-text.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnVontrelSummaryWelcomeText {
  private readonly text = viewChild<ElementRef<HTMLElement>>('text');

  readonly description = input.required<string>();

  /** Whether the description is longer than the space that it has while collapsed. */
  protected readonly isCut = signal(false);
  protected readonly isWhole = signal(false);
  protected readonly fold = mdiChevronDown;

  constructor() {
    effect((onCleanup) => {
      const text = this.text()?.nativeElement;
      // Reading `description` repeats the check for each new text, since the observer only notices a change of size.
      if (text && this.description()) {
        const sizes = new ResizeObserver(() => this.updateCut(text));
        sizes.observe(text);
        onCleanup(() => sizes.disconnect());
      }
    });
  }

  protected toggle(): void {
    this.isWhole.update((whole) => !whole);
  }

  private updateCut({ scrollHeight, clientHeight }: HTMLElement): void {
    if (!this.isWhole()) {
      this.isCut.set(scrollHeight > clientHeight);
    }
  }
}
