import { ElementRef, effect, inject } from '@angular/core';

import { nextFrame } from '../core/next-frame';

/** Matches elements that mean something although they may contain no text. */
const SPEAKING = 'a, button, input, img';

/**
 * Returns the link or button that a list item without a name begins with. If the item itself got the focus, screen readers
 * would read everything in it.
 */
function nameOf(item: HTMLElement): HTMLElement {
  const control = item.matches('li:not([aria-label])') && item.querySelector<HTMLElement>('a, button');
  return control && control.innerText && item.innerText.startsWith(control.innerText) ? control : item;
}

/**
 * Whether there is nothing to read or to press in an element, such as a list after its last item was removed. A live region
 * has been read already.
 */
const isEmpty = (element: Element): boolean =>
  element.matches('[role=status], [aria-live]') ||
  !(element.textContent.trim() || element.matches(SPEAKING) || element.querySelector(SPEAKING));

/**
 * Keeps the focus nearby when an element is removed from the page. Call this before the removal, and the returned
 * function after it: if the focus was lost, it moves to a sibling or parent of the element.
 */
export function focusBeside(leaving = document.activeElement): () => Promise<void> {
  const candidates: (Element | null)[] = [];
  for (let ancestor = leaving; ancestor !== document.body && ancestor; ancestor = ancestor.parentElement) {
    candidates.push(ancestor.nextElementSibling, ancestor.previousElementSibling, ancestor.parentElement);
  }
  return async () => {
    // A hidden window has no frames, but renders the removal in a timer.
    await (document.hidden ? new Promise((resolve) => setTimeout(resolve)) : nextFrame());
    for (const candidate of candidates) {
      if (document.activeElement !== document.body) {
        return;
      }
      // What an emptied list is replaced by, such as "No contexts yet", stands below it.
      const element = candidate && isEmpty(candidate) ? candidate.nextElementSibling : candidate;
      if (element?.closest('main[inert]')) {
        // The whole page is being replaced, and the next page takes the focus.
        return;
      }
      // Elements that were removed as well, or are hidden, don't accept the focus. Then try the next one.
      if (element instanceof HTMLElement && !isEmpty(element)) {
        const target = nameOf(element);
        if (target.tabIndex < 0) {
          target.tabIndex = -1;
        }
        target.focus({ preventScroll: true });
      }
    }
  };
}

/**
 * If other users delete the list row that has the focus, moves the focus to an element beside it. `shown` is a signal
 * that changes with the rows.
 */
export function focusStays(shown: () => unknown): void {
  const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  // The effect runs before the view is rendered, so the row is still in the page.
  effect(() => {
    shown();
    if (host.contains(document.activeElement)) {
      void focusBeside()();
    }
  });
}
