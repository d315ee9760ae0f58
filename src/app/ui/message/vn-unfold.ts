import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  afterNextRender,
  inject,
  input,
  signal,
} from '@angular/core';

import { TranslatePipe } from '../../startup/translate-pipe';

/**
 * Button that unfolds a text of which only the first lines are shown. It appears only if part of the text is really
 * hidden. The parent element handles the click.
 */
@Component({
  selector: 'vn-unfold',
  imports: [TranslatePipe],
  template: `
    @if (isWhole() || isCut()) {
      <button type="button" [attr.aria-expanded]="isWhole()">
        {{ (isWhole() ? 'PHRASE.LABEL_173' : 'PHRASE.LABEL_174') | translate }}
      </button>
    }
  `,
  styleUrl: './vn-unfold.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.whole]': 'isWhole()' },
})
export class VnUnfold {
  readonly isWhole = input.required<boolean>();

  protected readonly isCut = signal(false);

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // A ResizeObserver reports after the layout, so that reading the heights doesn't force another layout.
    const observer = new ResizeObserver(([{ target }]) =>
      this.isCut.set(target.scrollHeight > target.clientHeight),
    );
    afterNextRender(() => observer.observe(host.parentElement!));
    inject(DestroyRef).onDestroy(() => observer.disconnect());
  }
}
