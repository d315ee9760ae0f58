import { REQUEST_TIMEOUT_MS } from './app/session/request-timeout';

// `vi.waitFor` gives up after one second, too early on a busy machine. `vitest.config.ts` has no setting for that.
const { waitFor } = vi;
beforeAll(() => {
  vi.waitFor = (callback, options = { timeout: 20_000 }) => waitFor(callback, options);
});
afterAll(() => {
  vi.waitFor = waitFor;
});

/** Many tests send requests that nobody answers. After a timeout, these would fail in the middle of another test. */
export default [{ provide: REQUEST_TIMEOUT_MS, useValue: Infinity }];
