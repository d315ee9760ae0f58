import { ElementRef, Injector, afterNextRender, inject } from '@angular/core';

import type { Identified } from '../../core/merged';
import type { PagedList } from '../../core/paged-list';
import { focusBeside } from '../focus-beside';
import { isWriting } from '../is-writing';

/**
 * Returns a function that appends the next page to a list and focuses its first new row, where the user goes on
 * reading. `rowSelector` is the CSS selector of the rows in the view.
 */
export function showingMore(rowSelector: string): (list: PagedList<Identified>) => Promise<void> {
  const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const injector = inject(Injector);
  return async (list) => {
    const previousLength = list.items().length;
    const moveFocus = focusBeside();
    await list.more();
    // No rows were added if the request failed, or if the user has left meanwhile.
    if (list.items().length <= previousLength) {
      await moveFocus();
    } else if (!isWriting()) {
      afterNextRender(
        () => {
          const row = host.querySelectorAll<HTMLElement>(rowSelector).item(previousLength);
          const focusTarget = row?.matches('a, button, input')
            ? row
            : row?.querySelector<HTMLElement>('a, button');
          focusTarget?.focus({ preventScroll: true });
        },
        { injector },
      );
    }
  };
}
