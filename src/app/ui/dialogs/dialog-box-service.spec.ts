/*
 * Tests two cases in which `DialogBoxService` opens nothing: a dialog is still waiting to be
 * rendered, or the signal is already aborted.
 */
import { ApplicationRef, ChangeDetectionStrategy, Component, output } from '@angular/core';
import { TestBed } from '@angular/core/testing';

import { DialogBoxService } from './dialog-box-service';

@Component({ selector: 'vn-shown', template: '', changeDetection: ChangeDetectionStrategy.OnPush })
class VnShown {
  readonly closed = output();
}

it('ignores a second tap until the first dialog is rendered', async () => {
  const dialogBoxService = TestBed.inject(DialogBoxService);
  const tap = async () => {
    // Not awaited, since `closed` never fires here and the promise of an opened dialog stays
    // pending.
    void dialogBoxService.open(async () => VnShown);
    // Let all pending promises settle, but render nothing. They need fewer than 20 steps.
    for (let step = 0; step < 20; step += 1) {
      await Promise.resolve();
    }
    return dialogBoxService.depth();
  };
  expect(await tap()).toBe(1);
  expect(await tap()).toBe(1);
  // Rendering runs the `afterNextRender` callback that resets `isLoading`, so the third tap raises
  // the depth from 1 to 2.
  await TestBed.inject(ApplicationRef).whenStable();
  expect(await tap()).toBe(2);
});

it('asks nothing if the question no longer matters', async () => {
  const dialogBoxService = TestBed.inject(DialogBoxService);
  // The skipped question yields `undefined`, not the `''` that means discard.
  expect(await dialogBoxService.mayDiscard(AbortSignal.abort())).toBe(false);
  expect(dialogBoxService.depth()).toBe(0);
});
