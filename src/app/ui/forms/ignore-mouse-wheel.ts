import { Directive, ElementRef, inject } from '@angular/core';

import { nextFrame } from '../../core/next-frame';

/** Keeps the value of a focused number field when the user scrolls over it. The page scrolls instead. */
// eslint-disable-next-line @angular-eslint/directive-selector -- without a prefix, it reads like a native attribute
@Directive({ selector: 'input[type=number][ignoreMouseWheel]', host: { '(wheel)': 'giveWay()' } })
export class IgnoreMouseWheel {
  private readonly control = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;

  /** Takes the focus away for one frame: browsers change a number by scrolling only while its field has the focus. */
  protected async giveWay(): Promise<void> {
    if (document.activeElement === this.control) {
      this.control.blur();
      await nextFrame();
      // Give the focus back, unless the user has focused another field meanwhile.
      if (document.activeElement === document.body) {
        this.control.focus({ preventScroll: true });
      }
    }
  }
}
