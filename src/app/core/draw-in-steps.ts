import { afterRenderEffect, inject, untracked } from '@angular/core';

import { Drawing } from './drawing';
import { nextFrame } from './next-frame';

/** Milliseconds per frame for rendering further items. */
const FRAME_BUDGET = 8;

/**
 * Renders a long list step by step, so that the page stays responsive: one step per frame on a slow device, several on a
 * fast one. `due` tells how many items are rendered so far, and `total` how many are needed now. `more` raises `due`.
 */
export function drawInSteps(due: () => number, total: () => number, more: (due: number) => void): void {
  const drawing = inject(Drawing);
  /** Milliseconds of rendering since the last wait for a frame. */
  let spent = 0;
  const takeStep = async (drawn: number) => {
    if (spent > FRAME_BUDGET) {
      await nextFrame();
      spent = 0;
    }
    const began = performance.now();
    // The list may have changed in the meantime, or the user may have scrolled away from its end.
    await drawing.inTurn(() => untracked(due) === drawn && drawn < untracked(total) && more(drawn));
    spent += performance.now() - began;
  };
  afterRenderEffect(() => {
    const drawn = due();
    if (drawn < total()) {
      void takeStep(drawn);
    }
  });
}
