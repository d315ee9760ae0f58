import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  effect,
  input,
  linkedSignal,
  signal,
  viewChild,
} from '@angular/core';
import { mdiChevronDown } from '@mdi/js';

import { TranslatePipe } from '../../startup/translate-pipe';
import { VnIcon } from '../../ui/vn-icon';
import { VnScene } from '../../ui/vn-scene';

/**
 * The first card of both dashboards: whose page it is, or what. Its heading is the element marked as `heading`, its
 * figures are `vn-figure`s.
 */
@Component({
  selector: 'vn-vontrel-summary-welcome-text',
  imports: [TranslatePipe, VnIcon, VnScene],
  templateUrl: './vn-vontrel-summary-welcome-text.html',
  styleUrl: './vn-vontrel-summary-welcome-text.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnVontrelSummaryWelcomeText {
  private readonly text = viewChild<ElementRef<HTMLElement>>('text');

  readonly subtitle = input.required<string>();
  readonly description = input.required<string>();
  /** The address of a picture; empty draws one of our own. Absent where none belongs. */
  readonly image = input<string>();

  /** Empty too when the picture does not load. */
  protected readonly picture = linkedSignal(() => this.image());
  /** Whether the description is longer than the room that it has at first. */
  protected readonly isCut = signal(false);
  protected readonly isWhole = signal(false);
  protected readonly fold = mdiChevronDown;

  constructor() {
    effect((onCleanup) => {
      const text = this.text()?.nativeElement;
      // A new description may take the same room as the former, which an observer would not notice.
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
