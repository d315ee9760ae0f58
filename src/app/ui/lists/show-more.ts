import { ElementRef, Injector, afterNextRender, inject } from '@angular/core';

import type { Identified } from '../../core/merged';
import type { PagedList } from '../../core/paged-list';

/**
 * For a view with a list that grows: adds the next page, and gives the focus to the first row that has come,
 * since whoever asked for others goes on with them. `rows` finds what can be focused in the view.
 */
export function showingMore(rows: string): (list: PagedList<Identified>) => Promise<void> {
  const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const injector = inject(Injector);
  return async (list) => {
    const shown = list.items().length;
    await list.more();
    // None have come when that failed, or when the user has moved on meanwhile.
    if (list.items().length > shown) {
      afterNextRender(
        () => host.querySelectorAll<HTMLElement>(rows).item(shown)?.focus({ preventScroll: true }),
        { injector },
      );
    }
  };
}
