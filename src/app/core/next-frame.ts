import { DestroyRef, Signal, inject, signal } from '@angular/core';

import { letDraw } from '../startup/let-draw';

/** Until the browser has drawn what is there by now. It draws nothing of a window in the background. */
export function nextFrame(): Promise<void> {
  return new Promise((resolve) => {
    if (document.hidden) {
      resolve();
    } else {
      requestAnimationFrame(() => setTimeout(resolve));
    }
  });
}

/** Milliseconds that one frame leaves for building views. */
const ROOM = 10;

let last = Promise.resolve();
let began = -ROOM;

/**
 * For what takes long in each of many views: one after the other, in their order. A fast device builds several of them in
 * a frame, a slow one draws after each.
 */
export function inTurn(): Promise<void> {
  last = last.then(async () => {
    await viewsBuilt();
    if (performance.now() - began > ROOM) {
      await nextFrame();
      began = performance.now();
    }
  });
  return last;
}

/** For what a view wants to know at first: to send questions takes long too. Whoever has left asks none any more. */
export function askInTurn(ask: () => void): void {
  const destroyRef = inject(DestroyRef);
  void inTurn().then(() => destroyRef.destroyed || ask());
}

/** For a page of many parts: how many of them are due, one after the other. */
export function turnByTurn(parts: number): Signal<number> {
  const due = signal(0);
  for (let part = 1; part <= parts; part += 1) {
    void inTurn().then(() => due.set(part));
  }
  return due.asReadonly();
}

/** Until what has changed by now is in the page: Angular sees to that with a timer, and so does this one, behind it. */
async function viewsBuilt(): Promise<void> {
  // From within a timer the browser would hold up the next one.
  await letDraw();
  await new Promise<void>((resolve) => setTimeout(resolve));
}
