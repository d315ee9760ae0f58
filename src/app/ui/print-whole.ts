import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent } from 'rxjs';

import { topDialog } from './say';

/**
 * Prints only what is on top: the open dialog or else the page. Whatever scrolls there is printed in full. The styles for
 * these classes are in `styles/_print.scss`.
 */
export function printWhole(): void {
  fromEvent(window, 'beforeprint')
    .pipe(takeUntilDestroyed())
    .subscribe(() => {
      const pages = document.querySelectorAll<HTMLElement>('main, [role=main]');
      const printed = topDialog() ?? [...pages].find(({ offsetParent }) => offsetParent);
      printed?.classList.add('vn-printed');
      for (const element of printed?.querySelectorAll(':not(textarea)') ?? []) {
        if (/auto|scroll/.test(getComputedStyle(element).overflowY)) {
          unroll(element);
        }
      }
      unroll(printed);
    });
  fromEvent(window, 'afterprint')
    .pipe(takeUntilDestroyed())
    .subscribe(() => {
      for (const element of document.querySelectorAll('.vn-printed, .vn-unrolled')) {
        element.classList.remove('vn-printed', 'vn-unrolled');
      }
    });
}

/** Lets an element and everything around it become as high as its content. */
function unroll(element?: Element | null): void {
  if (element && !element.classList.contains('vn-unrolled')) {
    element.classList.add('vn-unrolled');
    unroll(element.parentElement);
  }
}
