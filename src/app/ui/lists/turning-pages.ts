import { ElementRef, Injector, afterNextRender, inject } from '@angular/core';

import { focusStays } from '../focus-beside';
import { isWriting } from '../is-writing';

/**
 * Returns a function that scrolls to the start of a list. Call it after another page was opened. The focus stays in the
 * pager, where the user can open the next one.
 */
export function turningPages(shown: () => unknown): () => void {
  const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const injector = inject(Injector);
  // If other users delete the focused row, the focus moves to its neighbour. `shown` returns the rows.
  focusStays(shown);
  const showStart = () => {
    if (!isWriting()) {
      host.scrollIntoView();
    }
  };
  return () => afterNextRender(showStart, { injector });
}
