import { DestroyRef, Injectable, inject } from '@angular/core';

import type { CreateData } from './create-data';

/** What the open page proposes for a new item, such as the day that is open in the planner. */
@Injectable({ providedIn: 'root' })
export class CreateProposal {
  private latest?: { appId: number; propose: () => CreateData };

  /** Lets the open page propose values for new items of an app, until that page is destroyed. */
  proposeBy(appId: number, propose: () => CreateData): void {
    const proposal = { appId, propose };
    this.latest = proposal;
    inject(DestroyRef).onDestroy(() => {
      if (this.latest === proposal) {
        this.latest = undefined;
      }
    });
  }

  for(appId: number): CreateData {
    return this.latest?.appId === appId ? this.latest.propose() : {};
  }
}
