import { PATIENCE_MS } from './app/session/patience';

/** Like all other timeouts in `vitest.config.ts`, which has no setting for this one. */
const { waitFor } = vi;
beforeAll(() => {
  vi.waitFor = (callback, options = { timeout: 20_000 }) => waitFor(callback, options);
});
afterAll(() => {
  vi.waitFor = waitFor;
});

/** Many tests send requests that nobody answers. After a timeout, these would fail in the middle of another test. */
export default [{ provide: PATIENCE_MS, useValue: Infinity }];
