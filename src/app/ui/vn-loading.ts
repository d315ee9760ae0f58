import { ChangeDetectionStrategy, Component, ElementRef, inject, input, output } from '@angular/core';

import { Loading } from '../core/loading';
import { reload } from '../session/new-release';
import { TranslatePipe } from '../startup/translate-pipe';
import { focusBeside } from './focus-beside';

/** Placeholder for content that is loading. After a failure, it shows the reason and a button to retry. */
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
  /**
   * Whether the projected content offers an alternative, because a retry may not help. The retry button is less
   * prominent then.
   */
  readonly hasOtherWay = input(false);
  /** Fires when the user retries. */
  readonly retried = output();

  protected readonly reload = () => reload();

  /**
   * Retries the request. The retry button disappears at once, so this element takes the focus. After a success it
   * disappears too, and the focus moves to the element beside it.
   */
  protected async retry(): Promise<void> {
    const restoreFocus = focusBeside(this.host);
    this.host.focus({ preventScroll: true });
    const answer = this.of().retry();
    this.retried.emit();
    await answer;
    // Keep the focus here after another failure: the retry button is visible again.
    if (!this.of().failure()) {
      await restoreFocus();
    }
  }
}
