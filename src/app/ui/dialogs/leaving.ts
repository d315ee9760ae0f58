import { Injectable, inject } from '@angular/core';

import { Auth } from '../../session/auth';

/** Asks views with unsaved input before the user leaves the page. */
@Injectable({ providedIn: 'root' })
export class Leaving {
  private readonly auth = inject(Auth);
  private readonly asked = new Set<(isSigningOut: boolean) => Promise<boolean>>();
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
  join(ask: (isSigningOut: boolean) => Promise<boolean>): () => void {
    this.asked.add(ask);
    return () => this.asked.delete(ask);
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

  async isAllowed(isSigningOut = false): Promise<boolean> {
    for (const ask of [...this.asked].reverse()) {
      if (!(await ask(isSigningOut))) {
        return false;
      }
    }
    return true;
  }
}
