import { Injectable } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { fromEvent, map } from 'rxjs';

/** Kept for all who ask: the window itself would lay out the whole page before each answer. */
@Injectable({ providedIn: 'root' })
export class WindowWidth {
  readonly value = toSignal(fromEvent(window, 'resize').pipe(map(() => window.innerWidth)), {
    initialValue: window.innerWidth,
  });
}
