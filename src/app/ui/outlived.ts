import { BreakpointObserver } from '@angular/cdk/layout';
import { inject } from '@angular/core';
import { Observable, fromEvent, merge, skip } from 'rxjs';

/** At these the page is arranged anew, as in the styles, and the button that opened something may be gone. */
const WIDTHS = ['(max-width: 599.98px)', '(min-width: 1025px)'];

/** Tells what lies over a page that it should close: the browser's way back was used, or the page is arranged anew. */
export function outlived(): Observable<unknown> {
  const rearranged = inject(BreakpointObserver).observe(WIDTHS).pipe(skip(1));
  return merge(fromEvent(window, 'popstate'), rearranged);
}
