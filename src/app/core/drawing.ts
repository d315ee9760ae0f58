import { ApplicationRef, Injectable, inject } from '@angular/core';

/** Milliseconds of rendering after which the browser gets a chance to paint. */
const FRAME_BUDGET = 10;

/** Renders a page step by step. A slow device paints after each step, a fast one paints several steps at once. */
@Injectable({ providedIn: 'root' })
export class Drawing {
  private readonly application = inject(ApplicationRef);
  private last = Promise.resolve();

  /**
   * Makes a change and renders it. If that took long, the promise resolves only after the browser had a chance to
   * paint.
   */
  async show(change: () => void): Promise<void> {
    const began = performance.now();
    change();
    this.application.tick();
    if (performance.now() - began > FRAME_BUDGET) {
      await letDraw();
    }
  }

  /**
   * Queues a change that takes long to render. The browser can paint before each queued change, so the page stays
   * responsive.
   */
  inTurn(change: () => void): Promise<void> {
    const turn = this.last.then(letDraw).then(() => this.show(change));
    this.last = turn.catch(() => undefined);
    return turn;
  }
}

/** Gives the browser a chance to paint between two long steps of work. Doesn't wait until it has painted. */
function letDraw(): Promise<void> {
  return new Promise((resolve) => {
    const { port1, port2 } = new MessageChannel();
    port1.onmessage = () => {
      port1.close();
      resolve();
    };
    port2.postMessage(undefined);
  });
}
