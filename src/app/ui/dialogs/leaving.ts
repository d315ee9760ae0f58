import { Injectable, inject } from '@angular/core';

import { Auth } from '../../session/auth';

/** Knows who would lose something if this page were left. */
@Injectable({ providedIn: 'root' })
export class Leaving {
  private readonly auth = inject(Auth);
  private readonly asked = new Set<(isSigningOut: boolean) => Promise<boolean>>();
  private readonly holding = new Set<() => boolean>();

  constructor() {
    window.addEventListener('beforeunload', (event) => {
      // Words of somebody whose session another window has taken over don't hold up the next one.
      const isOwn = this.auth.currentUser()?.id === this.auth.user()?.id;
      if (isOwn && [...this.holding].some((hasWords) => hasWords())) {
        event.preventDefault();
      }
    });
  }

  /** `ask` decides before another page takes the place of this one. Hands back how to leave again. */
  join(ask: (isSigningOut: boolean) => Promise<boolean>): () => void {
    this.asked.add(ask);
    return () => this.asked.delete(ask);
  }

  /** While there are words, the browser asks before it closes the window or goes to another site. */
  hold(hasWords: () => boolean): () => void {
    this.holding.add(hasWords);
    return () => this.holding.delete(hasWords);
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
