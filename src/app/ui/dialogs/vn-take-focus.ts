import { DestroyRef, Directive, ElementRef, afterNextRender, inject } from '@angular/core';

/**
 * Focuses the element when it appears, unless one of its fields has the focus. Returns the focus to the previous element
 * when it is removed.
 */
@Directive({ selector: '[vnTakeFocus]', host: { tabindex: '-1' } })
export class VnTakeFocus {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  constructor() {
    const before = document.activeElement;
    afterNextRender(() => this.host.contains(document.activeElement) || this.focus());
    inject(DestroyRef).onDestroy(() => {
      if (before instanceof HTMLElement) {
        before.focus({ preventScroll: true });
      }
    });
  }

  /** Moves the focus to the element. Call this after removing the control that had the focus. */
  focus(): void {
    this.host.focus();
  }
}
