import { ElementRef, Injector, afterNextRender, inject } from '@angular/core';

import type { Identified } from '../../core/merged';
import type { PagedList } from '../../core/paged-list';
import { focusBeside } from '../focus-beside';
import { isWriting } from '../is-writing';

/**
 * For a view with a list that grows: adds the next page, and gives the focus to the first row that has come,
 * since whoever asked for others goes on with them. `rows` finds them in the view.
 */
export function showingMore(rows: string): (list: PagedList<Identified>) => Promise<void> {
  const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const injector = inject(Injector);
  return async (list) => {
    const shown = list.items().length;
    const goOn = focusBeside();
    await list.more();
    // None have come when that failed, or when the user has moved on meanwhile.
    if (list.items().length <= shown) {
      await goOn();
    } else if (!isWriting()) {
      afterNextRender(
        () => {
          const row = host.querySelectorAll<HTMLElement>(rows).item(shown);
          const way = row?.matches('a, button, input') ? row : row?.querySelector<HTMLElement>('a, button');
          way?.focus({ preventScroll: true });
        },
        { injector },
      );
    }
  };
}
