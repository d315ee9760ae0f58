/*
 * Checks that `OneWindow` gives a lock back at once if it arrives after `leave`, and holds it
 * after another `begin`.
 */
import { OneWindow } from './one-window';

it('releases a lock that it gets only after the page was left', async () => {
  let grant!: () => unknown;
  const request = (_name: string, _options: object, act: () => unknown) =>
    new Promise<void>(() => (grant = act));
  Object.defineProperty(navigator, 'locks', { value: { request }, configurable: true });
  const oneWindow = new OneWindow(() => 'payment');
  void oneWindow.begin();
  oneWindow.leave();
  // The browser holds the lock until the returned promise resolves.
  expect(grant()).toBeUndefined();

  // Lets `finally` in `begin` clear `taking`, or no second request would follow.
  await Promise.resolve();
  void oneWindow.begin();
  expect(grant()).toBeInstanceOf(Promise);
});
