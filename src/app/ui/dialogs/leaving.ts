import { Injectable, inject } from '@angular/core';

import { Auth } from '../../session/auth';

/**
 * Returns whether the user may leave the page. `over` is aborted when the question no longer matters: the user has gone
 * elsewhere meanwhile, or the view is destroyed.
 */
type Ask = (isSigningOut: boolean, over: AbortSignal) => Promise<boolean>;

/** Asks views with unsaved input before the user leaves the page. */
@Injectable({ providedIn: 'root' })
export class Leaving {
  private readonly auth = inject(Auth);
  private readonly asked = new Set<Ask>();
  private readonly holding = new Set<() => boolean>();

  constructor() {
    window.addEventListener('beforeunload', (event) => {
      // If another user has signed in from another window, `Auth` reloads this page. The previous user's unsaved input
      // must not prevent that.
      const isOwn = this.auth.currentUser()?.id === this.auth.user()?.id;
      if (isOwn && this.isHeld()) {
        event.preventDefault();
      }
    });
  }

  /**
   * Registers `ask`, which is called before another page opens and cancels the navigation by returning `false`. Before
   * signing out, `UnsentWords` has already asked about everything that is not saved. Returns a function that removes
   * `ask`.
   */
  join(ask: Ask): () => void {
    const left = new AbortController();
    const askUntilLeft: Ask = (isSigningOut, navigationOver) => {
      const over = new AbortController();
      [navigationOver, left.signal].forEach((end) => end.addEventListener('abort', () => over.abort()));
      return ask(isSigningOut, over.signal);
    };
    this.asked.add(askUntilLeft);
    return () => {
      this.asked.delete(askUntilLeft);
      left.abort();
    };
  }

  /**
   * As long as `hasWords` returns `true`, the browser asks before it closes the window or opens another site. Returns a
   * function that removes the check.
   */
  hold(hasWords: () => boolean): () => void {
    this.holding.add(hasWords);
    return () => this.holding.delete(hasWords);
  }

  /** Whether the browser would ask before it closes or reloads the window. */
  isHeld(): boolean {
    return [...this.holding].some((hasWords) => hasWords());
  }

  /** `over` is aborted when the navigation has ended, for example because the user wants to go elsewhere. */
  async isAllowed(isSigningOut: boolean, over: AbortSignal): Promise<boolean> {
    for (const ask of [...this.asked].reverse()) {
      if (over.aborted || !(await ask(isSigningOut, over))) {
        return false;
      }
    }
    return true;
  }
}
