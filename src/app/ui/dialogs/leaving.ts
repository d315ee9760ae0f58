import { DestroyRef, Injectable, inject } from '@angular/core';

import { Registered } from './registered';

/**
 * Returns whether the user may leave the page. `over` is aborted when the question no longer matters: the user has gone
 * elsewhere meanwhile, or the view is destroyed.
 */
type Ask = (isSigningOut: boolean, over: AbortSignal) => Promise<boolean>;

/** Asks views with unsaved input before the user leaves the page. */
@Injectable({ providedIn: 'root' })
export class Leaving {
  private readonly asked = new Registered<Ask>();
  /** Set once its code is there, so that signing out needs no connection. */
  signOutQuestion?: { mayGiveUp(over: AbortSignal): Promise<boolean> };

  /**
   * Registers `ask`, which is called before another page opens and cancels the navigation by returning `false`. Before
   * signing out, `SignOutQuestion` has already asked about everything that is not saved.
   */
  join(ask: Ask): void {
    const left = new AbortController();
    inject(DestroyRef).onDestroy(() => left.abort());
    this.asked.add((isSigningOut, navigationOver) => {
      const over = new AbortController();
      [navigationOver, left.signal].forEach((end) => end.addEventListener('abort', () => over.abort()));
      return ask(isSigningOut, over.signal);
    });
  }

  /** `over` is aborted when the navigation has ended, for example because the user wants to go elsewhere. */
  async isAllowed(isSigningOut: boolean, over: AbortSignal): Promise<boolean> {
    for (const ask of [...this.asked.all()].reverse()) {
      if (over.aborted || !(await ask(isSigningOut, over))) {
        return false;
      }
    }
    return true;
  }
}
