import { Observable, debounceTime, fromEvent } from 'rxjs';

/**
 * Emits when another window has changed local storage, for example by starting or ending a session. Debounced, since
 * each of these changes several entries.
 */
export const otherWindows = (): Observable<unknown> => fromEvent(window, 'storage').pipe(debounceTime(200));
