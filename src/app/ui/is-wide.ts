import { BreakpointObserver } from '@angular/cdk/layout';
import { Signal, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { map } from 'rxjs';

/**
 * Whether the window is wide, with the same limit as `$wide` in the styles. For parts of a page that are not rendered
 * at all in a narrow window.
 */
export function isWide(): Signal<boolean> {
  const changes = inject(BreakpointObserver).observe('(min-width: 1025px)');
  return toSignal(changes.pipe(map(({ matches }) => matches)), { requireSync: true });
}
