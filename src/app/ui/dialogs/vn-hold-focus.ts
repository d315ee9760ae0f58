import { DestroyRef, Directive, ElementRef, afterNextRender, inject } from '@angular/core';

/** Has the focus from its first moment on, and gives it back to whoever had it. */
@Directive({ selector: '[vnHoldFocus]', host: { tabindex: '-1' } })
export class VnHoldFocus {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  constructor() {
    const before = document.activeElement;
    afterNextRender(() => this.focus());
    inject(DestroyRef).onDestroy(() => {
      if (before instanceof HTMLElement) {
        before.focus({ preventScroll: true });
      }
    });
  }

  /** For a step inside it that takes the focused control away. */
  focus(): void {
    this.host.focus();
  }
}
