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

/** Stands in a folded text, and shows where part of it is hidden. The text itself hears the click. */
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
    // It reports after the layout, which is therefore not worked out once more for this.
    const observer = new ResizeObserver(([{ target }]) =>
      this.isCut.set(target.scrollHeight > target.clientHeight),
    );
    afterNextRender(() => observer.observe(host.parentElement!));
    inject(DestroyRef).onDestroy(() => observer.disconnect());
  }
}
