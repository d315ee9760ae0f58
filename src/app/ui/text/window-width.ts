import { Injectable } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { fromEvent, map } from 'rxjs';

/** Width of the window in pixels. Reading `innerWidth` each time would force the browser to lay out the page. */
@Injectable({ providedIn: 'root' })
export class WindowWidth {
  readonly value = toSignal(fromEvent(window, 'resize').pipe(map(() => window.innerWidth)), {
    initialValue: window.innerWidth,
  });
}
