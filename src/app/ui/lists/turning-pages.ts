import { ElementRef, Injector, afterNextRender, inject } from '@angular/core';

import { focusStays } from '../focus-beside';
import { isWriting } from '../is-writing';

/**
 * For a view whose list changes below the user. Hands back what is to be called when another page stands in the place of
 * the former. `row` finds one of its rows.
 */
export function turningPages(shown: () => unknown, row: string): () => void {
  const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const injector = inject(Injector);
  focusStays(shown);
  // Who clicks twice on the way to the next page means that, not the row which has come below the pointer.
  const hold = (event: MouseEvent) => {
    if (event.detail > 1 && (event.target as Element).closest('ul, tbody')) {
      event.preventDefault();
      event.stopPropagation();
    }
  };
  host.addEventListener('click', hold, { capture: true });

  const begin = () => {
    if (isWriting()) {
      return;
    }
    // In the choice of a size, arrow keys go on from one to the next.
    if (!document.activeElement?.matches('select')) {
      host.querySelector<HTMLElement>(`${row} :is(a, button)`)?.focus({ preventScroll: true });
    }
    host.scrollIntoView();
  };
  return () => afterNextRender(begin, { injector });
}
