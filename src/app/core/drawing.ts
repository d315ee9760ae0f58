import { ApplicationRef, Injectable, inject } from '@angular/core';

import { letDraw } from '../startup/let-draw';

/** Milliseconds that one frame leaves for building views. */
const ROOM = 10;

/** Builds views step by step: a slow device draws in between, a fast one shows several steps together. */
@Injectable({ providedIn: 'root' })
export class Drawing {
  private readonly application = inject(ApplicationRef);
  private last = Promise.resolve();

  /** Makes a change and shows it. When that took long, the browser may draw before anything else is done. */
  async show(change: () => void): Promise<void> {
    const began = performance.now();
    change();
    this.application.tick();
    if (performance.now() - began > ROOM) {
      await letDraw();
    }
  }

  /** For what takes long in each of many views: one after the other, in their order. */
  inTurn(change: () => void): Promise<void> {
    const turn = this.last.then(letDraw).then(() => this.show(change));
    this.last = turn.catch(() => undefined);
    return turn;
  }
}
