import { BreakpointObserver } from '@angular/cdk/layout';
import { inject } from '@angular/core';
import { Observable, fromEvent, merge, skip } from 'rxjs';

/** As in the styles: on the other side of each, what something was opened by may be gone. */
const WIDTHS = ['(max-width: 599.98px)', '(min-width: 1025px)'];

/** What lies over a page has outlived it: the browser's way back leads elsewhere, or the page is arranged anew. */
export function outlived(): Observable<unknown> {
  const rearranged = inject(BreakpointObserver).observe(WIDTHS).pipe(skip(1));
  return merge(fromEvent(window, 'popstate'), rearranged);
}
