import { Injectable, signal } from '@angular/core';

import type { CreateData } from './create-data';
import { setUntilDestroyed } from './set-until-destroyed';

/** What the open page proposes for a new item, such as the day that is open in the planner. */
@Injectable({ providedIn: 'root' })
export class CreateProposal {
  private readonly latest = signal<{ appId: number; propose: () => CreateData } | undefined>(undefined);

  /** Lets the open page propose values for new items of an app, until that page is destroyed. */
  proposeBy(appId: number, propose: () => CreateData): void {
    setUntilDestroyed(this.latest, { appId, propose });
  }

  for(appId: number): CreateData {
    const latest = this.latest();
    return latest?.appId === appId ? latest.propose() : {};
  }
}
