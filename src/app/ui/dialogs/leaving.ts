import { Injectable } from '@angular/core';

/** Whoever holds unsaved words joins here, to be asked before another page takes the place of this one. */
@Injectable({ providedIn: 'root' })
export class Leaving {
  private readonly asked = new Set<() => Promise<boolean>>();

  /** Until the function that is handed back is called. */
  join(ask: () => Promise<boolean>): () => void {
    this.asked.add(ask);
    return () => this.asked.delete(ask);
  }

  async isAllowed(): Promise<boolean> {
    for (const ask of [...this.asked].reverse()) {
      if (!(await ask())) {
        return false;
      }
    }
    return true;
  }
}
