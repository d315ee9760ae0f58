import { HttpInterceptorFn } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { BehaviorSubject, NEVER, Observable, filter, finalize, firstValueFrom } from 'rxjs';

import { loadAnew } from '../startup/storage-probe';
import { readCachedUser } from './cached-user';

/** Session storage key of the id of the user who has used this window last and hasn't signed out. */
const WRITER = 'writer';

/** Stands for a user who has signed out: nobody can continue their page. */
const NOBODY = 0;

/** Returns the id of the user who has used this window last and hasn't signed out, even if the session has expired. */
export function lastWriter(): number | undefined {
  const id = sessionStorage.getItem(WRITER);
  return id === null ? undefined : Number(id);
}

/**
 * The one user whom this page serves. After signing out, and when somebody else signs in, the page is loaded anew. So no
 * other code has to clear what it holds, or to ask whose it is.
 *
 * If the session expires, the page waits for its user, with everything that they have typed.
 */
@Injectable({ providedIn: 'root' })
export class PageOwner {
  private id?: number;
  /** Number of running requests that may save something. */
  private readonly running = new BehaviorSubject(0);

  /** Called when a user has signed in. Texts of anybody else in session storage are deleted. */
  begin(id: number): void {
    this.id ??= id;
    // Also clears texts without a known writer: a page that was closed while signing out may have left some.
    if (lastWriter() !== id) {
      sessionStorage.clear();
    }
    sessionStorage.setItem(WRITER, String(id));
  }

  /** Called when the user has signed out, here or in another window. */
  leave(): void {
    this.id &&= NOBODY;
    sessionStorage.clear();
  }

  /** Whether a different user has signed in since this page was opened. */
  isReplaced(): boolean {
    const signedIn = readCachedUser()?.id;
    return this.id !== undefined && signedIn !== undefined && signedIn !== this.id;
  }

  /** Whether nobody may go on using this page. It has to `startOver`. */
  isOver(): boolean {
    return this.id === NOBODY || this.isReplaced();
  }

  /** Waits until no request is running that may save something. A reload would cancel it. */
  async settled(): Promise<void> {
    await firstValueFrom(this.running.pipe(filter((running) => running === 0)));
  }

  /** Counts a request as running until its response has ended. */
  watch<Response>(response: Observable<Response>): Observable<Response> {
    const { running } = this;
    running.next(running.value + 1);
    return response.pipe(finalize(() => running.next(running.value - 1)));
  }

  /** Empties the page, and opens `address` in a new one, after the user has signed in or out here. */
  startOver(address: string): void {
    empty();
    loadAnew(address);
  }

  /** Empties the page, and loads it for the user who has signed in or out elsewhere. */
  reload(): void {
    empty();
    location.reload();
  }
}

/**
 * Empties the page at once. That also removes all event listeners: some would store unsent texts when the page closes, and
 * the next user would find them.
 */
function empty(): void {
  document.open();
  document.close();
}

/** Holds back the requests of a page whose user has been replaced: they would be sent in the name of the new one. */
export const onlyForOwner: HttpInterceptorFn = (request, next) => {
  const pageOwner = inject(PageOwner);
  if (pageOwner.isReplaced()) {
    return NEVER;
  }
  return request.method === 'GET' ? next(request) : pageOwner.watch(next(request));
};
