import { BreakpointObserver } from '@angular/cdk/layout';
import { inject } from '@angular/core';
import { Observable, fromEvent, merge, skip } from 'rxjs';

/** Breakpoints at which the layout changes, as in the styles. The button that opened an overlay may disappear then. */
const WIDTHS = ['(max-width: 599.98px)', '(min-width: 1025px)'];

/**
 * Emits when menus and panels over a page should close: when the user goes back or forward, or when the layout changes.
 */
export function outlived(): Observable<unknown> {
  const rearranged = inject(BreakpointObserver).observe(WIDTHS).pipe(skip(1));
  return merge(fromEvent(window, 'popstate'), rearranged);
}
