import { Directive, ElementRef, inject } from '@angular/core';

import { nextFrame } from '../../core/next-frame';

/** Whoever scrolls over a number that has the focus wants to see more of the page, not another number. */
// eslint-disable-next-line @angular-eslint/directive-selector -- it reads like an attribute of the browser's own
@Directive({ selector: 'input[type=number][ignoreMouseWheel]', host: { '(wheel)': 'giveWay()' } })
export class IgnoreMouseWheel {
  private readonly control = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;

  /** The browser only turns the number of the field that has the focus. */
  protected async giveWay(): Promise<void> {
    if (document.activeElement === this.control) {
      this.control.blur();
      await nextFrame();
      // Unless somebody has gone on to another field.
      if (document.activeElement === document.body) {
        this.control.focus({ preventScroll: true });
      }
    }
  }
}
