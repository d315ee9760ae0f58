import { ElementRef, Injector, afterNextRender, inject } from '@angular/core';

import { focusStays } from '../focus-beside';
import { isWriting } from '../is-writing';

/**
 * Returns a function to call after another page of a list was opened: it scrolls to the start of the list, and focuses
 * the first link or button inside the element that `selector` matches.
 */
export function turningPages(shown: () => unknown, selector: string): () => void {
  const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const injector = inject(Injector);
  // If other users delete the focused row, the focus moves to its neighbour. `shown` returns the rows.
  focusStays(shown);
  const showStart = () => {
    if (isWriting()) {
      return;
    }
    // Keep the focus in the select for the page size: arrow keys change it step by step.
    if (!document.activeElement?.matches('select')) {
      host.querySelector<HTMLElement>(`${selector} :is(a, button)`)?.focus({ preventScroll: true });
    }
    host.scrollIntoView();
  };
  return () => afterNextRender(showStart, { injector });
}
