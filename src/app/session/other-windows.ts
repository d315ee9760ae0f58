import { Observable, debounceTime, fromEvent } from 'rxjs';

/** Tells when another window has begun or ended a session. It stores several things then, one after the other. */
export const otherWindows = (): Observable<unknown> => fromEvent(window, 'storage').pipe(debounceTime(200));
