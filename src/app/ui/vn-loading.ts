import { ChangeDetectionStrategy, Component, ElementRef, inject, input, output } from '@angular/core';

import { Loading } from '../core/loading';
import { TranslatePipe } from '../startup/translate-pipe';
import { focusBeside } from './focus-beside';

/** Stands where an answer will appear: it is on its way, or it failed, and then it can be asked for again. */
@Component({
  selector: 'vn-loading',
  imports: [TranslatePipe],
  templateUrl: './vn-loading.html',
  styleUrl: './vn-loading.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { tabindex: '-1' },
})
export class VnLoading {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly of = input.required<Loading<unknown>>();
  /** Asking again may not help: what stands inside leads elsewhere. */
  readonly hasOtherWay = input(false);
  /** It is asked for again. */
  readonly retried = output();

  /** The button goes at once, and all the rest with a good answer. */
  protected async retry(): Promise<void> {
    const goOn = focusBeside(this.host);
    this.host.focus({ preventScroll: true });
    const answer = this.of().retry();
    this.retried.emit();
    await answer;
    // After another failure the next button stands where this one was.
    if (!this.of().failure()) {
      await goOn();
    }
  }
}
