import { Signal, signal } from '@angular/core';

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

let last = Promise.resolve();

/** For what takes long in each of many views: every one has a frame of its own, in their order. */
export function ownFrame(): Promise<void> {
  last = last.then(nextFrame);
  return last;
}

/** For a page of many parts: how many of them are due, one more with every frame. */
export function frameByFrame(parts: number): Signal<number> {
  const due = signal(0);
  for (let part = 1; part <= parts; part += 1) {
    void ownFrame().then(() => due.set(part));
  }
  return due.asReadonly();
}
