import { Observable, debounceTime, fromEvent } from 'rxjs';

/**
 * Emits when another window has started or ended a session. Debounced, since each of these changes several entries of
 * local storage.
 */
export const otherWindows = (): Observable<unknown> => fromEvent(window, 'storage').pipe(debounceTime(200));
