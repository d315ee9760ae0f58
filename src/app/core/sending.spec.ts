import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';

import { Auth } from '../session/auth';
import { OwnFailure } from '../session/failure-styles';
import { Sending } from './sending';

const user = signal({ id: 1 });

/**
 * Resets the shared user, since a test may leave another id behind. `Sending` calls `inject` while
 * it is constructed, so it needs an injection context.
 */
function begin(): Sending {
  user.set({ id: 1 });
  TestBed.configureTestingModule({ providers: [{ provide: Auth, useValue: { user } }] });
  return TestBed.runInInjectionContext(() => new Sending());
}

it('runs one request at a time, shows its failure, and clears that with the next try', async () => {
  const sending = begin();
  const send = vi.fn().mockRejectedValueOnce({ error: 'Too late' }).mockResolvedValue(undefined);
  // The second call starts while the first still waits, so it returns false without calling
  // `send`.
  expect(await Promise.all([sending.run(send), sending.run(send)])).toEqual([false, false]);
  expect([send.mock.calls.length, sending.failure()?.error, sending.underWay()]).toEqual([
    1,
    'Too late',
    false,
  ]);
  expect([await sending.run(send), sending.failure()]).toEqual([true, undefined]);
});

it('sends nothing more before the user can have read what an earlier attempt has created', async () => {
  vi.useFakeTimers();
  const sending = begin();
  const send = vi.fn().mockRejectedValueOnce(new OwnFailure('MISC.ONLY_FIRST'));
  await sending.run(send);
  await sending.run(send);
  expect(send).toHaveBeenCalledOnce();
  // The fake clock moves exactly the reading time, so the block is lifted.
  vi.advanceTimersByTime(1500);
  expect(await sending.run(send)).toBe(true);
  vi.useRealTimers();
});

it('shows a failure only to the user who sent the request', async () => {
  const sending = begin();
  const signOver = async () => user.set({ id: 2 });
  // The request succeeds, but the id has gone from 1 to 2 meanwhile.
  expect(await sending.run(signOver)).toBe(false);
  await sending.run(async () => {
    user.set({ id: 3 });
    throw { error: 'Too late' };
  });
  expect(sending.failure()).toBeUndefined();
});
