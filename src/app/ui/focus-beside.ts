import { ElementRef, effect, inject } from '@angular/core';

import { nextFrame } from '../core/next-frame';

/**
 * For an element that is about to leave the page, perhaps with the focus in it. Call what is handed back once it is
 * gone: the keyboard goes on with whatever stood next to it, or around it.
 */
export function focusBeside(leaving = document.activeElement): () => Promise<void> {
  const near: (Element | null)[] = [];
  for (let around = leaving; around !== document.body && around; around = around.parentElement) {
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

/** For a view with a list: the keyboard goes on beside a row that others have deleted. */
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
