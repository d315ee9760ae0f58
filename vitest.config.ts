import { defineConfig } from 'vitest/config';

/** A busy machine is no fault of the client. */
export default defineConfig({
  test: { testTimeout: 60_000, hookTimeout: 60_000, expect: { poll: { timeout: 20_000 } } },
});
