import { ElementRef, effect, inject } from '@angular/core';

import { nextFrame } from '../core/next-frame';

/**
 * For what may leave the page with the focus in it. Hands back what is to be called then: the keyboard goes on with
 * whatever stood next to it, or around it.
 */
export function focusBeside(leaving = document.activeElement): () => Promise<void> {
  const near: (Element | null)[] = [];
  for (let around = leaving; around; around = around.parentElement) {
    near.push(around.nextElementSibling, around.previousElementSibling, around.parentElement);
  }
  return async () => {
    await nextFrame();
    for (const element of near) {
      if (element?.closest('main[inert]')) {
        // The page itself is being left, and the next one takes the focus.
        return;
      }
      // Some of them may be gone as well, or cannot be seen.
      if (element instanceof HTMLElement && document.activeElement === document.body) {
        if (element.tabIndex < 0) {
          element.tabIndex = -1;
        }
        element.focus({ preventScroll: true });
      }
    }
  };
}

/** For a view that shows a list: what others have deleted may leave it at any moment, with the focus in it. */
export function focusStays(shown: () => unknown): void {
  const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  // It runs before the view is drawn anew.
  effect(() => {
    shown();
    if (host.contains(document.activeElement)) {
      void focusBeside()();
    }
  });
}
