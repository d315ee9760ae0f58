import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent } from 'rxjs';

import { topDialog } from './say';

/**
 * Prints only what is on top: the open dialog or else the page. Whatever scrolls there is printed in full. The styles for
 * these classes are in `styles/_print.scss`, and change nothing on the screen.
 */
export function printWhole(): void {
  fromEvent(window, 'beforeprint')
    .pipe(takeUntilDestroyed())
    .subscribe(() => {
      document.querySelector('.vn-printed')?.classList.remove('vn-printed');
      const pages = document.querySelectorAll<HTMLElement>('main, [role=main]');
      const printed = topDialog() ?? [...pages].find(({ offsetParent }) => offsetParent);
      printed?.classList.add('vn-printed');
      for (const element of printed?.querySelectorAll(':not(textarea)') ?? []) {
        element.classList.toggle('vn-unrolled', /auto|scroll/.test(getComputedStyle(element).overflowY));
      }
    });
}
